namespace Quorvel.Pinegrove;

/// <summary>
/// Moves the view when an object is held near the edge of the window, so that it can be carried out of sight. It waits until the
/// hand rests there: what is dropped at once lands where the player sees the place.
/// </summary>
public sealed class CameraPanningSystem(Contexts contexts) : IExecuteSystem
{
    /// <summary>Screen units around the buttons that objects are dropped on; there the view rests.</summary>
    private const float ButtonDistance = 200;

    /// <summary>Seconds that the hand rests near the edge before the view moves.</summary>
    private const float RestTime = 0.5f;

    /// <summary>Screen units by which a resting hand may stray.</summary>
    private const float RestDistance = 40;

    private readonly GameContext gameContext = contexts.game;
    private Vector2 restingPlace;
    private float restedTime;

    public void Execute()
    {
        if (gameContext.cameraEntity is not { hasCameraLocked: false } camera || gameContext.pickUpEntity is not { hasDragging: true } held
            || IsNearButton(held.dragging.screenPosition) || GetPull(held.dragging.screenPosition) is var pull && pull == Vector2.Zero)
            restedTime = 0;
        else if (HasRested(held.dragging.screenPosition))
            camera.MoveBy(pull * (Constants.Camera.PAN_SPEED * Time.DeltaTime), isFlex: false);
    }

    /// <summary>Once it has, it may move along the edge, and the view goes on.</summary>
    private bool HasRested(Vector2 finger)
    {
        if (restedTime >= RestTime)
            return true;
        if (restedTime == 0 || Vector2.Distance(finger, restingPlace) > RestDistance)
            (restingPlace, restedTime) = (finger, 0);
        restedTime += Time.DeltaTime;
        return false;
    }

    /// <summary>Nothing in the inner part of the window.</summary>
    private static Vector2 GetPull(Vector2 finger)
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
        return pull;
    }

    private static float Beyond(float offset, float area) => offset - Math.Clamp(offset, -area, area);

    private bool IsNearButton(Vector2 finger) =>
        gameContext.hasSellButton && IsNear(finger, gameContext.sellButton.position)
        || gameContext.objectStorageButtonEntity is { hasPosition: true } storage && IsNear(finger, storage.position.value);

    private static bool IsNear(Vector2 finger, Vector2 button) => Vector2.Distance(finger, button) <= ButtonDistance;
}
