namespace Quorvel.Pinegrove;

/// <summary>Ends the entities that were marked in this frame, when everybody has heard of it.</summary>
public sealed class DestroyEntitySystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game, GameMatcher.Destroyed)
{
    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            if (entity.IsEnabled)
                entity.Destroy();
        }
    }
}
