namespace Quorvel.Pinegrove;

/// <summary>Ends the entities that were marked in this frame, when everybody has heard of it.</summary>
public sealed class DestroyEntitySystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game)
{
    protected override ICollector<GameEntity> GetTrigger(IContext<GameEntity> context) => context.CreateCollector(GameMatcher.Destroyed);

    protected override bool Filter(GameEntity entity) => entity.isDestroyed;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            if (entity.IsEnabled)
                entity.Destroy();
        }
    }
}
