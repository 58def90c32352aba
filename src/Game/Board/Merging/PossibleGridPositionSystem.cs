namespace Quorvel.Pinegrove;

/// <summary>Tells when the object in the hand comes over another cell.</summary>
public sealed class PossibleGridPositionSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.CampObject, GameMatcher.Dragging, GameMatcher.Position).AddedOrRemoved())
{
    private readonly GameContext gameContext = contexts.game;
    private Vector2Int? lastPosition;
    private GameEntity? lastEntity;

    protected override bool Filter(GameEntity entity) => true;

    protected override void Execute(List<GameEntity> entities)
    {
        if (gameContext.pickUpEntity is { } held && gameContext.FindBoard() is { } grid)
        {
            var cell = grid.Presenter.GetGridPosition(held.position.value);
            if (cell == lastPosition)
                return;
            lastPosition = cell;
            lastEntity = held;
            held.ReplacePossibleGridPosition(cell, false);
            return;
        }
        if (lastEntity is { hasPossibleGridPosition: true })
            lastEntity.RemovePossibleGridPosition();
        lastEntity = null;
        lastPosition = null;
    }
}
