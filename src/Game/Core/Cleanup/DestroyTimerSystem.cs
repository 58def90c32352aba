namespace Quorvel.Pinegrove;

/// <summary>Marks entities whose time has run out. They end in the next frame.</summary>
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
