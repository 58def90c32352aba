using SkiaSharp;

namespace Hollowmarch.Engine.Tests;

/// <summary>A window made of memory.</summary>
internal sealed class MemorySurface : IWindowSurface
{
    private readonly Framebuffer framebuffer;

    public MemorySurface(int width, int height)
    {
        Picture = new SKBitmap(new SKImageInfo(width, height));
        framebuffer = new Framebuffer(Picture.Info, Picture.GetPixels(), Picture.RowBytes);
    }

    public GRContext? Graphics => null;

    public bool WaitsForDisplay { set { } }

    public SKBitmap Picture { get; }

    /// <summary>How many frames have been shown.</summary>
    public int Frames { get; private set; }

    /// <summary>The last frame also showed what had not changed.</summary>
    public bool IsWholeShown { get; private set; }

    public void Show(DisplayList displayList, Damage damage, bool isLost)
    {
        framebuffer.Move(damage.Shift);
        framebuffer.Paint(displayList, damage.Parts);
        Frames++;
        IsWholeShown = isLost;
    }

    public void Dispose()
    {
        framebuffer.Dispose();
        Picture.Dispose();
    }
}
