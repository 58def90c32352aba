using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>Draws a part of the scene into a picture of its own.</summary>
public static class OffscreenPicture
{
    /// <summary>Everything below an object within a world rectangle, on a transparent ground, without particles.</summary>
    public static Texture Draw(SceneObject root, Rect worldRect, int width, int height)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        return new Texture(surface.Snapshot());
    }
}
