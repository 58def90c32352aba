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

    /// <summary>Asks the view to move so far from where it stands, but not out of the stage.</summary>
    /// <param name="isFlex">It may stretch a little over the edge.</param>
    public static void MoveBy(this GameEntity camera, Vector2 way, bool isFlex) =>
        camera.ReplaceCameraPosition(camera.position.value + (Vector3)way, isFlex);

    /// <summary>
    /// Whatever leads the view to where it stays does it here. It ends inside the stage, or the player's next pull would throw it back there.
    /// </summary>
    public static void GlideTo(
        this GameEntity camera, Vector2 place, float zoom, float duration, Easing.Functions easing = Easing.Functions.QuadraticEaseOut) =>
        camera.ReplaceCameraTarget(CameraBoundsSystem.CheckBounds(camera, isFlex: false, place, zoom), zoom, duration, easing);

    /// <summary>
    /// The view goes only as far as it must to show the whole area below the news of a land. What is in sight already stays where the player
    /// is looking.
    /// </summary>
    public static void GlideToShow(this GameEntity camera, Rect area)
    {
        var room = camera.FreeView(LandStep.LowerEdge);
        // Of what is larger than the room the middle is shown.
        area = Rect.FromCenter(area.Center, Vector2.Min(area.Size, room.Size));
        var way = Vector2.Max(area.Max - room.Max, Vector2.Zero) + Vector2.Min(area.Min - room.Min, Vector2.Zero);
        if (way != Vector2.Zero)
            camera.GlideTo((Vector2)camera.position.value + way, camera.GetZoom(), 0.7f);
    }

    /// <summary>The part of the board that can be seen between the panels.</summary>
    /// <param name="top">How much they take from above.</param>
    internal static Rect FreeView(this GameEntity camera, float top)
    {
        var (view, room) = (camera.camera.comp, FreeRoom.Below(top));
        return Rect.FromMinMax(view.ScreenToWorld(room.Min), view.ScreenToWorld(room.Max));
    }

    /// <summary>Shows a place at once, wherever it is.</summary>
    public static void Show(this GameEntity camera, Vector2 place, float zoom)
    {
        camera.SetZoom(zoom);
        camera.ReplacePosition(new Vector3(place.x, place.y, Constants.Camera.DEFAULT_POSITION.z));
    }

    /// <summary>Half the height that the camera shows, in world units.</summary>
    public static float HalfHeight(this OrthographicComponent view) => view.HalfHeight(view.zoom);

    /// <summary>The same at another zoom.</summary>
    internal static float HalfHeight(this OrthographicComponent view, float zoom) => view.size * zoom * MathF.Max(view.multiplier, 1);

    /// <summary>Whether the player's fingers may move the view.</summary>
    internal static bool IsCameraFree(this GameContext context) =>
        context.cameraEntity is { hasCameraBounds: true, hasCameraLocked: false } && !context.isPickUp;
}
