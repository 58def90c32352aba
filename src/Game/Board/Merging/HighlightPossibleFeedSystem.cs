namespace Quorvel.Pinegrove;

/// <summary>Marks the generator under the object in the hand that asks for such an object. Nothing uses it yet.</summary>
public sealed class HighlightPossibleFeedSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.GridElement, GameMatcher.PossibleGridPosition).AddedOrRemoved())
{
    private readonly GameContext gameContext = contexts.game;
    private readonly IGroup<GameEntity> marked = contexts.game.GetGroup(GameMatcher.PossibleFeed);

    protected override bool Filter(GameEntity entity) => true;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in marked.GetEntities())
            entity.RemovePossibleFeed();
        if (gameContext.pickUpEntity is not { hasGridElement: true, hasPossibleGridPosition: true } held || held.possibleGridPosition.isProcessed)
            return;
        var cell = held.possibleGridPosition.newPosition;
        if (gameContext.FindBoard() is not { } board || !board.Get(EntityGrid.TILES, cell, out _) || !board.Get(EntityGrid.OBJECTS, cell, out var generator)
            || !generator.Eats(held.id.value))
            return;
        generator.AddPossibleFeed(held);
        held.possibleGridPosition.isProcessed = true;
    }
}
