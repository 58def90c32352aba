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
        var displayList = new DisplayList { IsIcon = true }.Start(width, height);
        new WorldPainter().DrawIcon(displayList, root, worldRect);
        new Rasterizer().Paint(displayList.Commands, surface.Canvas, SKRectI.Create(width, height));
        return new Texture(surface.Snapshot());
    }

    /// <summary>What the main camera sees of the world now, without the screens above it, as a PNG file. Needs no window.</summary>
    public static byte[] DrawView(int width, int height)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Opaque));
        var displayList = new DisplayList { IsIcon = true }.Start(width, height);
        new WorldPainter().DrawView(displayList);
        new Rasterizer().Paint(displayList, surface.Canvas, SKRectI.Create(width, height));
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }
}
