namespace Quorvel.Pinegrove;

/// Marks entities whose time has run out. They end in the next frame.
public sealed class DestroyTimerSystem(Contexts contexts) : IExecuteSystem
{
    private readonly IGroup<GameEntity> timed = contexts.game.GetGroup(GameMatcher.DestroyTimer.NoneOf(GameMatcher.Destroyed));

    public void Execute()
    {
        foreach (var entity in timed.GetEntities())
        {
            entity.destroyTimer.time -= Time.DeltaTime;
            if (entity.destroyTimer.time <= 0)
                entity.isDestroyed = true;
        }
    }
}
