namespace Quorvel.Pinegrove;

/// <summary>Moves the view when an object is held near the edge of the window, so that it can be carried out of sight.</summary>
public sealed class CameraPanningSystem(Contexts contexts) : IExecuteSystem
{
    /// <summary>Screen units around the buttons that objects are dropped on; there the view rests.</summary>
    private const float ButtonDistance = 200;

    private readonly GameContext gameContext = contexts.game;

    public void Execute()
    {
        if (gameContext.cameraEntity is not { hasCameraLocked: false } camera || gameContext.pickUpEntity is not { hasDragging: true } held
            || IsNearButton(held.dragging.screenPosition))
            return;
        var pull = GetPull(held.dragging.screenPosition);
        if (pull != Vector2.Zero)
            camera.ReplaceCameraPosition(camera.position.value + (Vector3)(pull * (Constants.Camera.PAN_SPEED * Time.DeltaTime)), false);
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
