namespace Hollowmarch.Engine;

/// <summary>
/// The window in canvas units, so that distances mean the same at every window size: at least 1125 × 2436, wider or
/// higher as the window's shape asks. The origin of screen points is the lower left corner.
/// </summary>
public static class Screen
{
    public static readonly Vector2 Reference = new(1125, 2436);

    public static Vector2 Size { get; private set; } = Reference;

    public static float Width => Size.x;

    public static float Height => Size.y;

    public static bool IsWide => Width > Height;

    /// <summary>Window pixels for one unit.</summary>
    public static float PixelsPerUnit { get; private set; } = 1;

    /// <summary>Raised after the window has taken another size.</summary>
    public static event Action? Resized;

    /// <summary>The nearest point in the window, which a mouse can leave while its button is down.</summary>
    public static Vector2 Inside(Vector2 point) => Vector2.Max(Vector2.Zero, Vector2.Min(point, Size));

    internal static void Resize(int pixelWidth, int pixelHeight)
    {
        PixelsPerUnit = MathF.Min(pixelWidth / Reference.x, pixelHeight / Reference.y);
        Size = new Vector2(pixelWidth / PixelsPerUnit, pixelHeight / PixelsPerUnit);
        Guarded.Call(Resized, "the window has another size");
    }
}
