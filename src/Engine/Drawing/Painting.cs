using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>
/// The picture in a window, kept from frame to frame. Most of it rests, so only the parts that have changed are painted
/// anew, and while nothing moves the window is left alone.
/// </summary>
internal sealed class Painting(IWindowSurface window) : IDisposable
{
    private static readonly SKPaint Copy = new() { BlendMode = SKBlendMode.Src };

    private readonly Changes changes = new();
    private Sketch shown = new();
    private Sketch next = new();
    private SKSurface? surface;

    /// <summary>True when the window may have lost what it showed.</summary>
    public bool IsLost { get; set; } = true;

    public void Show(Loop loop, int width, int height)
    {
        loop.Draw(next.Start(width, height), window.Graphics);
        var parts = changes.Find(shown, next);
        if (surface == null || shown.Size != next.Size)
            MakeSurface(next.Size);
        (shown, next) = (next, shown);
        if (parts.Count == 0 && !IsLost)
            return;
        foreach (var part in parts)
            Brush.Draw(shown, surface!.Canvas, part);
        surface!.Draw(window.Begin(width, height), 0, 0, Copy);
        window.Present();
        IsLost = false;
    }

    public void Dispose() => surface?.Dispose();

    private void MakeSurface(SKSizeI size)
    {
        surface?.Dispose();
        var info = new SKImageInfo(size.Width, size.Height);
        surface = (window.Graphics == null ? SKSurface.Create(info) : SKSurface.Create(window.Graphics, budgeted: false, info))
            ?? throw new InvalidOperationException($"There is no memory for a picture of {size.Width} x {size.Height} pixels");
    }
}
