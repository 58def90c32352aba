namespace Quorvel.Pinegrove;

/// <summary>Counts down to the end of a period of the live events by the server's clock, a second at a time.</summary>
/// <param name="period">The flag of the events that are in it.</param>
public abstract class GameEventCountdownSystem(Contexts contexts, Matcher<PlayerEntity> period) : IExecuteSystem
{
    private readonly PlayerContext playerContext = contexts.player;
    private readonly IGroup<PlayerEntity> gameEvents = contexts.player.GetGroup(PlayerMatcher.AllOf(PlayerMatcher.GameEvent, period));

    public void Execute()
    {
        if (!playerContext.isServerTimeFetched || gameEvents.Count == 0)
            return;
        var now = GameServices.TimeService.ServerTime;
        foreach (var entity in gameEvents.GetEntities())
        {
            var remaining = (float)(GetEnd(entity.gameEvent) - now);
            if (GetShown(entity) is not { } shown || MathF.Abs(shown - remaining) >= 1)
                Show(entity, remaining);
        }
    }

    protected abstract int GetEnd(GameEventComponent gameEvent);

    protected abstract float? GetShown(PlayerEntity entity);

    protected abstract void Show(PlayerEntity entity, float remaining);
}
