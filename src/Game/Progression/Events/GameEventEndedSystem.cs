using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Tells a player who is at a live event that it has ended, and leads home to the rewards. Nobody is interrupted for that.</summary>
public sealed class GameEventEndedSystem(Contexts contexts) : ReactiveSystem<PlayerEntity>(contexts.player, PlayerMatcher.GameEventEnded)
{
    /// <summary>Seconds.</summary>
    private const float Rest = 1;

    protected override bool Filter(PlayerEntity entity) => IsOver(entity);

    protected override void Execute(List<PlayerEntity> entities) => SceneAttachment.AttachCoroutine(TellWhenCalm(entities[0]));

    internal static void TellOfTheEnd() => UIManager.Instance!.ShowPopup(UIIDs.Popups.GENERIC, new GenericPopupProperties
    {
        title = "Time's up",
        description = "This event has just ended! Let's go check out your rewards...",
        buttons = [new ButtonData("Ok", ButtonColor.Blue, GoHome)],
    });

    private static bool IsOver(PlayerEntity gameEvent) => gameEvent is { isGameEventEnded: true, isActiveGameEvent: true };

    private static IEnumerator<Wait?> TellWhenCalm(PlayerEntity gameEvent)
    {
        yield return SceneAttachment.AttachCoroutine(CalmMoment.Await(Rest));
        if (IsOver(gameEvent))
            TellOfTheEnd();
    }

    private static void GoHome()
    {
        if (Contexts.sharedInstance.player.activeGameEventEntity is { } gameEvent)
        {
            gameEvent.isExitGameEvent = true;
            Preferences.SetInt(Constants.Game.SHOW_EVENT_REWARDS, 1);
        }
        UIManager.Instance!.HidePopup(UIIDs.Popups.GENERIC);
    }
}
