namespace Quorvel.Pinegrove;

public static class CameraExtensions
{
    /// While anyone holds the lock, the player cannot move the view.
    public static void LockCamera(this GameContext context)
    {
        var camera = context.cameraEntity!;
        if (camera.hasCameraLocked)
            camera.cameraLocked.lockerAmount++;
        else
            camera.AddCameraLocked(1);
    }

    public static void UnlockCamera(this GameContext context)
    {
        var camera = context.cameraEntity!;
        if (camera.hasCameraLocked && --camera.cameraLocked.lockerAmount <= 0)
            camera.RemoveCameraLocked();
    }

    public static float GetZoom(this GameEntity camera) => camera.hasOrthographic ? camera.orthographic.zoom : 0;

    /// A larger zoom shows more of the board.
    public static void SetZoom(this GameEntity camera, float zoom)
    {
        if (camera.hasOrthographic)
            camera.ReplaceOrthographic(camera.orthographic.size, zoom, camera.orthographic.multiplier);
    }

    /// Half the height that the camera shows, in world units.
    public static float HalfHeight(this OrthographicComponent view) => view.size * view.zoom * MathF.Max(view.multiplier, 1);

    /// Whether the player's fingers may move the view.
    internal static bool IsCameraFree(this GameContext context) =>
        context.cameraEntity is { hasCameraBounds: true, hasCameraLocked: false } && !context.isPickUp;
}
