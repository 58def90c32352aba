using SkiaSharp;

namespace Hollowmarch.Engine.Tests;

/// <summary>A window made of memory.</summary>
internal sealed class Paper(int width, int height) : IWindowSurface
{
    private readonly SKSurface surface = SKSurface.Create(new SKImageInfo(width, height));

    public GRContext? Graphics => null;

    public bool WaitsForDisplay { set { } }

    /// <summary>How many frames have been shown.</summary>
    public int Frames { get; private set; }

    public SKCanvas Begin(int width, int height) => surface.Canvas;

    public void Present() => Frames++;

    public SKBitmap Look()
    {
        using var image = surface.Snapshot();
        return SKBitmap.FromImage(image);
    }

    public void Dispose() => surface.Dispose();
}
