namespace Quorvel.Pinegrove;

/// <summary>Objects without a place on the grid follow the finger.</summary>
public sealed class DragSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.Dragging, GameMatcher.Position).NoneOf(GameMatcher.GridElement))
{
    protected override bool Filter(GameEntity entity) => entity.hasDragging;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
            entity.FollowFinger();
    }
}
