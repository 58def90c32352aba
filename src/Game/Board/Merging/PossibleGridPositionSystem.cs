using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Tells when the object in the hand comes over another cell.</summary>
public sealed class PossibleGridPositionSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game)
{
    private readonly GameContext gameContext = contexts.game;
    private Vector2Int? lastPosition;
    private GameEntity? lastEntity;

    protected override ICollector<GameEntity> GetTrigger(IContext<GameEntity> context) => context.CreateCollector(
        GameMatcher.AllOf(GameMatcher.CampObject, GameMatcher.Dragging, GameMatcher.Position).AddedOrRemoved());

    protected override bool Filter(GameEntity entity) => true;

    protected override void Execute(List<GameEntity> entities)
    {
        if (gameContext.pickUpEntity is { } held && gameContext.isStageGrid)
        {
            var cell = gameContext.stageGridEntity.grid.grid.Presenter.GetGridPosition(held.position.value);
            if (cell == lastPosition)
                return;
            lastPosition = cell;
            lastEntity = held;
            held.ReplacePossibleGridPosition(cell, false);
            return;
        }
        if (!gameContext.isStageGrid)
            ErrorReporting.RecordException("Missing entity", "Camp grid entity is missing!");
        if (lastEntity is { hasPossibleGridPosition: true })
            lastEntity.RemovePossibleGridPosition();
        lastEntity = null;
        lastPosition = null;
    }
}
