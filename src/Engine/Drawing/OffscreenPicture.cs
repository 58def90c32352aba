using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>Draws a part of the scene into a picture of its own.</summary>
public static class OffscreenPicture
{
    /// <summary>
    /// Everything below an object within a world rectangle, on a transparent ground. Particles, ground shadows and
    /// glows are left out, as always where a thing is shown as an icon.
    /// </summary>
    public static Texture Draw(SceneObject root, Rect worldRect, int width, int height)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height))
            ?? throw new ArgumentException($"There is no picture of {width} x {height} pixels");
        SpritePainter.ForIcons = true;
        try
        {
            new WorldPainter().DrawIcon(surface.Canvas, root, worldRect, new Vector2(width, height));
        }
        finally
        {
            SpritePainter.ForIcons = false;
        }
        return new Texture(surface.Snapshot());
    }
}
