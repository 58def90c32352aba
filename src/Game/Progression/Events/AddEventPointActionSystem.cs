namespace Quorvel.Pinegrove;

/// <summary>Gives points of the live event that the player is in.</summary>
public sealed class AddEventPointActionSystem(Contexts contexts) : ActionSystem(contexts)
{
    private readonly PlayerContext playerContext = contexts.player;

    protected override Matcher<ActionEntity> ActionFilter => ActionMatcher.AddEventPoint;

    protected override bool OnExecute(ActionEntity entity)
    {
        if (playerContext.activeGameEventEntity is not { } gameEvent)
            return true;
        var before = GameEventHelper.GetLastCompletedRewardIndex(gameEvent, out _);
        gameEvent.ReplaceEventProgression(gameEvent.GetPoints() + entity.addEventPoint.amount);
        var position = entity.hasActionInfo ? entity.actionInfo.info.activatePosition : Vector2.Zero;
        FloatingImageManager.Instance?.FlyWorld(
            "event_point", "event_point", position, Math.Min(entity.addEventPoint.amount, FloatingImageManager.MostIcons), scaleDown: true);
        var tier = GameEventHelper.GetLastCompletedRewardIndex(gameEvent, out _);
        if (tier != before)
            AnalyticsUtils.SendEventRewardEvent(gameEvent.gameEvent.eventId, tier);
        return true;
    }
}
