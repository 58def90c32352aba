namespace Hollowmarch.Engine;

/// <summary>
/// The surface of all screens: 1125 × 2436 units, higher or wider as the window asks, origin in the centre, y up.
/// </summary>
public sealed class Canvas : Behaviour
{
    /// <summary>The world point that is seen behind a point of the canvas.</summary>
    public static Vector2 CanvasToWorld(Vector2 point) => WorldCamera.Main?.ScreenToWorld(point + Screen.Size / 2) ?? point;

    public static Vector2 WorldToCanvas(Vector2 point) => WorldCamera.Main is { } camera ? camera.WorldToScreen(point) - Screen.Size / 2 : point;
}
