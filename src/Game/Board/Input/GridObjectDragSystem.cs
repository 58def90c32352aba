namespace Quorvel.Pinegrove;

/// <summary>The object in the hand follows the finger. It keeps its cells until it is dropped.</summary>
public sealed class GridObjectDragSystem(Contexts contexts) : IExecuteSystem
{
    private readonly GameContext gameContext = contexts.game;

    public void Execute()
    {
        if (gameContext.pickUpEntity is { hasGridElement: true } entity && gameContext.FindBoard() != null && entity.hasDragging)
            entity.FollowFinger();
    }
}
