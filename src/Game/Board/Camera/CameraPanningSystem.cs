namespace Quorvel.Pinegrove;

/// <summary>
/// Moves the view when an object is held near the edge of the window, so that it can be carried out of sight. Cells lie there
/// too, so the view waits until the finger rests there, stays as long as letting go would merge, and stops where all open land
/// on that side can be reached.
/// </summary>
public sealed class CameraPanningSystem(Contexts contexts) : IExecuteSystem
{
    /// <summary>Screen units around the buttons that objects are dropped on; there the view rests.</summary>
    private const float ButtonDistance = 200;

    /// <summary>Seconds at rest at the edge before the view begins to move, and until it has its full speed.</summary>
    private const float Patience = 0.6f;
    private const float Acceleration = 0.5f;

    /// <summary>Screen units that a finger at rest may stray. One that goes on is still on its way to a cell.</summary>
    private const float Stray = 30;

    /// <summary>Before the end of the open land the view slows down, over this part of the window.</summary>
    private const float BrakingWay = 0.08f;

    private const float ReturnTime = 0.5f;

    private readonly GameContext gameContext = contexts.game;
    private readonly IGroup<GameEntity> partners = contexts.game.GetGroup(GameMatcher.PossibleMerge);
    private readonly IGroup<GameEntity> openLand = contexts.game.GetGroup(GameMatcher.AllOf(GameMatcher.Tile, GameMatcher.Position).NoneOf(GameMatcher.LockedTile));
    private float timeAtEdge;
    private Vector2 restingPlace;
    private GameEntity? carried;
    private Vector2 start;

    public void Execute()
    {
        if (gameContext.cameraEntity is not { hasCameraLocked: false } camera)
            return;
        var held = gameContext.pickUpEntity;
        if (carried != null && carried != held)
            ShowHome(camera, carried);
        var pull = held is { hasDragging: true } && partners.Count == 0 && !IsNearButton(held.dragging.screenPosition)
            ? GetPull(held.dragging.screenPosition, camera.camera.comp)
            : Vector2.Zero;
        if (pull == Vector2.Zero)
        {
            timeAtEdge = 0;
            return;
        }
        var finger = held!.dragging.screenPosition;
        if (timeAtEdge <= Patience && Vector2.Distance(finger, restingPlace) > Stray)
            (timeAtEdge, restingPlace) = (0, finger);
        timeAtEdge += Time.DeltaTime;
        if (timeAtEdge <= Patience)
            return;
        if (carried == null)
            (carried, start) = (held, camera.position.value);
        var speed = Constants.Camera.PAN_SPEED * MathF.Min((timeAtEdge - Patience) / Acceleration, 1);
        camera.ReplaceCameraPosition(camera.position.value + (Vector3)(pull * (speed * Time.DeltaTime)), false);
    }

    /// <summary>An object that found no place flies home. When home has left the sight, the view returns as well.</summary>
    private void ShowHome(GameEntity camera, GameEntity entity)
    {
        carried = null;
        if (camera.hasCameraBounds && entity is { IsEnabled: true, isDestroyed: false, hasGridElement: true } && !entity.IsMerging()
            && !camera.camera.comp.View.Contains(entity.gridElement.entityGrid.Presenter.GetWorldPosition(entity.gridElement.position)))
            camera.ReplaceCameraTarget(start, camera.GetZoom(), ReturnTime, Easing.Functions.QuarticEaseOut);
    }

    /// <summary>Nothing in the inner part of the window.</summary>
    private Vector2 GetPull(Vector2 finger, WorldCamera view)
    {
        var fromCenter = new Vector2(finger.x / Screen.Width - 0.5f, finger.y / Screen.Height - 0.5f);
        var area = Constants.Camera.PAN_VIEWPORT_AREA;
        var pull = new Vector2(Beyond(fromCenter.x, area.x), Beyond(fromCenter.y, area.y));
        if (pull == Vector2.Zero)
            return pull;
        // Along the other axis the view drifts in proportion, so that it heads for where the finger points.
        if (pull.x == 0)
            pull.x = (0.5f - area.x) * fromCenter.x / area.x;
        if (pull.y == 0)
            pull.y = (0.5f - area.y) * fromCenter.y / area.y;
        return KeepToOpenLand(pull, view);
    }

    /// <summary>Without the directions in which only mist or forest is left to see, and more slowly where that will soon be so.</summary>
    private Vector2 KeepToOpenLand(Vector2 pull, WorldCamera view)
    {
        var (ahead, area) = (Vector2.Zero, Constants.Camera.PAN_VIEWPORT_AREA);
        foreach (var tile in openLand.GetEntities())
        {
            var fromCenter = view.WorldToViewport(tile.position.value) - new Vector2(0.5f, 0.5f);
            ahead.x = MathF.Max(ahead.x, fromCenter.x * MathF.Sign(pull.x) - area.x);
            ahead.y = MathF.Max(ahead.y, fromCenter.y * MathF.Sign(pull.y) - area.y);
        }
        return pull * Vector2.Min(ahead / BrakingWay, Vector2.One);
    }

    private static float Beyond(float offset, float area) => offset - Math.Clamp(offset, -area, area);

    private bool IsNearButton(Vector2 finger) =>
        gameContext.hasSellButton && IsNear(finger, gameContext.sellButton.position)
        || gameContext.objectStorageButtonEntity is { hasPosition: true } storage && IsNear(finger, storage.position.value);

    private static bool IsNear(Vector2 finger, Vector2 button) => Vector2.Distance(finger, button) <= ButtonDistance;
}
