namespace Quorvel.Pinegrove;

public static class CameraExtensions
{
    /// <summary>What the villagers' cards and the shelf leave free, as parts of the window.</summary>
    private static readonly Rect FreeInWideWindow = new(0.2f, 0.17f, 0.7f, 0.75f);
    private static readonly Rect FreeInTallWindow = new(0.05f, 0.21f, 0.9f, 0.56f);

    /// <summary>
    /// How far the camera stands from the middle of what it shows. In a wide window cards on the left and the shelf below take
    /// more room than what stands opposite.
    /// </summary>
    internal static Vector2 Aside => Screen.IsWide ? new Vector2(-1.5f, -0.75f) : Vector2.Zero;

    /// <summary>Glides as far as it takes to see that part of the board, and nowhere when it is in sight.</summary>
    public static void Reveal(this GameEntity camera, Rect area)
    {
        var view = camera.camera.comp.View;
        var free = Screen.IsWide ? FreeInWideWindow : FreeInTallWindow;
        var corner = view.Min + free.Min * view.Size;
        var seen = Rect.FromMinMax(corner, corner + free.Size * view.Size);
        var way = new Vector2(Way(area.X, area.XMax, seen.X, seen.XMax), Way(area.Y, area.YMax, seen.Y, seen.YMax));
        if (way == Vector2.Zero)
            return;
        var place = CameraBoundsSystem.CheckBounds(camera, isFlex: false, view.Center + way);
        camera.ReplaceCameraTarget(place, camera.GetZoom(), Constants.Game.FOCUS_TIME, Easing.Functions.CubicEaseInOut);
    }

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

    /// <summary>Along one axis. Of what is too large, the middle is shown.</summary>
    private static float Way(float min, float max, float seenMin, float seenMax) => max - min > seenMax - seenMin
        ? (min + max - seenMin - seenMax) / 2
        : MathF.Max(max - seenMax, 0) + MathF.Min(min - seenMin, 0);
}
