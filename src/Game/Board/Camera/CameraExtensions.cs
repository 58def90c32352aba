namespace Quorvel.Pinegrove;

public static class CameraExtensions
{
    /// <summary>While anyone holds the lock, the player cannot move the view.</summary>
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

    /// <summary>A larger zoom shows more of the board.</summary>
    public static void SetZoom(this GameEntity camera, float zoom)
    {
        if (camera.hasOrthographic)
            camera.ReplaceOrthographic(camera.orthographic.size, zoom, camera.orthographic.multiplier);
    }

    /// <summary>Half the height that the camera shows, in world units.</summary>
    public static float HalfHeight(this OrthographicComponent view) => view.size * view.zoom * MathF.Max(view.multiplier, 1);

    /// <summary>Whether the player's fingers may move the view.</summary>
    internal static bool IsCameraFree(this GameContext context) =>
        context.cameraEntity is { hasCameraBounds: true, hasCameraLocked: false } && !context.isPickUp;
}
