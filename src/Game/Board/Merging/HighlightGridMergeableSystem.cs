namespace Quorvel.Pinegrove;

/// <summary>Marks the equal object under the one in the hand: letting go would merge them.</summary>
public sealed class HighlightGridMergeableSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.GridElement, GameMatcher.PossibleGridPosition))
{
    private readonly GameContext gameContext = contexts.game;
    private readonly IGroup<GameEntity> marked = contexts.game.GetGroup(GameMatcher.PossibleMerge);

    protected override bool Filter(GameEntity entity) => true;

    protected override void Execute(List<GameEntity> entities)
    {
        if (gameContext.FindBoard() is not { } grid)
        {
            foreach (var entity in entities)
            {
                if (entity.hasPossibleGridPosition)
                    entity.RemovePossibleGridPosition();
            }
            return;
        }

        foreach (var entity in marked.GetEntities())
            entity.RemovePossibleMerge();
        if (gameContext.pickUpEntity is not { hasGridElement: true, hasPossibleGridPosition: true } held || held.possibleGridPosition.isProcessed)
            return;
        var cell = held.possibleGridPosition.newPosition;
        if (!grid.Get(EntityGrid.TILES, cell, out _) || !grid.Get(EntityGrid.OBJECTS, cell, out var occupant)
            || !held.MergesOnto(occupant) || GameServices.Tutorial.IsOverTutorialWorld(held.position.value))
            return;
        occupant.AddPossibleMerge(held);
        held.possibleGridPosition.isProcessed = true;
    }
}
