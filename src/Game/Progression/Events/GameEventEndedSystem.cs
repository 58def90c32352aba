namespace Quorvel.Pinegrove;

/// <summary>Tells a player who is at a live event that it has ended, and leads home to the rewards.</summary>
public sealed class GameEventEndedSystem(Contexts contexts) : ReactiveSystem<PlayerEntity>(contexts.player, PlayerMatcher.GameEventEnded)
{
    protected override bool Filter(PlayerEntity entity) => IsOver(entity);

    protected override void Execute(List<PlayerEntity> entities) => TellOfTheEnd();

    internal static void TellOfTheEnd() => UIManager.Instance!.ShowPopup(UIIDs.Popups.GENERIC, new GenericPopupProperties
    {
        title = "Time's up",
        description = "This event has just ended! Let's go check out your rewards...",
        buttons = [new ButtonData("Ok", ButtonColor.Blue, GoHome)],
    });

    private static bool IsOver(PlayerEntity gameEvent) => gameEvent is { isGameEventEnded: true, isActiveGameEvent: true };

    private static void GoHome()
    {
        if (Contexts.sharedInstance.player.activeGameEventEntity is { } gameEvent)
            GameEventNews.LeaveForRewards(gameEvent);
        UIManager.Instance!.HidePopup(UIIDs.Popups.GENERIC);
    }
}
