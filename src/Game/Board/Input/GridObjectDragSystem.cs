using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>The object in the hand follows the finger. It keeps its cells until it is dropped.</summary>
public sealed class GridObjectDragSystem(Contexts contexts) : IExecuteSystem
{
    private readonly GameContext gameContext = contexts.game;

    public void Execute()
    {
        if (gameContext.pickUpEntity is not { hasGridElement: true } entity)
            return;
        if (!gameContext.isStageGrid)
            ErrorReporting.RecordException("Missing entity", "Camp grid entity is missing!");
        else if (entity.hasDragging)
            entity.FollowFinger();
    }
}
