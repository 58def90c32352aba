namespace Quorvel.Pinegrove;

/// <summary>Marks the object that would be pushed aside by the one in the hand.</summary>
public sealed class HighlightGridSwapSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.GridElement, GameMatcher.PossibleGridPosition).AddedOrRemoved())
{
    private readonly GameContext gameContext = contexts.game;
    private readonly IGroup<GameEntity> marked = contexts.game.GetGroup(GameMatcher.PossibleSwap);

    protected override bool Filter(GameEntity entity) => true;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in marked.GetEntities())
            entity.isPossibleSwap = false;
        if (gameContext.pickUpEntity is not { hasGridElement: true, hasPossibleGridPosition: true } held || held.possibleGridPosition.isProcessed)
            return;
        held.possibleGridPosition.isProcessed = true;
        if (gameContext.FindBoard() is not { } grid)
            return;
        var cell = held.possibleGridPosition.newPosition;
        if (grid.Get(EntityGrid.TILES, cell, out _) && grid.Get(EntityGrid.OBJECTS, cell, out var occupant) && occupant.isDraggable && occupant != held)
            occupant.isPossibleSwap = true;
    }
}
