namespace Quorvel.Pinegrove;

/// <summary>Hands over what is dropped on a task that wants it. It comes before the board, which leaves alone what has been given.</summary>
public sealed class DragAndGiveSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game, GameMatcher.AllOf(GameMatcher.PutDown, GameMatcher.CampObject))
{
    protected override void Execute(List<GameEntity> entities)
    {
        if (UITaskEntry.FindAt(Input.Pointer) is not { } task)
            return;
        foreach (var entity in entities)
        {
            if (task.Wants(entity))
            {
                task.Take(entity);
                entity.isPutDown = false;
            }
            else if (!IsMeantForBoard(entity))
            {
                task.TellWishes();
            }
        }
    }

    /// <summary>In a wide window there may be a free cell behind the card.</summary>
    private static bool IsMeantForBoard(GameEntity entity) => entity is { hasGridElement: true, gridElement: { entityGrid: var grid, size: var size } }
        && CompleteGridDraggingSystem.CanPlace(grid, grid.Presenter.GetGridPosition(entity.position.value), size);
}
