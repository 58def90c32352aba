namespace Quorvel.Pinegrove;

/// <summary>Hands over what is dropped on a task that wants it. It comes before the board, which leaves alone what has been given.</summary>
public sealed class DragAndGiveSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game, GameMatcher.AllOf(GameMatcher.PutDown, GameMatcher.CampObject))
{
    /// <summary>The task, or whatever else takes things, on which they would be dropped now.</summary>
    internal static T? FindBelowFinger<T>() where T : class =>
        GameServices.Tutorial.IsOverTutorialScreen(Input.Pointer) ? null : ScreenRay.First(Input.Pointer)?.SceneObject.GetInParents<T>();

    protected override void Execute(List<GameEntity> entities)
    {
        // Orders are given on the board itself, where one sees who else waits for the thing.
        if (FindBelowFinger<UIOrderBoardButton>() is { } orders && !entities.Exists(IsMeantForBoard))
            orders.orderBoardButton.Click();
        if (FindBelowFinger<UITaskEntry>() is not { } task)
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
