using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>A picture in memory. Large changes are shared out: each strip of it can be painted by another core.</summary>
internal sealed class Framebuffer : IDisposable
{
    private const int StripHeight = 96;

    /// <summary>So many pixels are painted by one core sooner than the others have woken.</summary>
    private const int FewPixels = 200_000;

    private readonly SKImageInfo info;
    private readonly nint pixels;
    private readonly int rowBytes;
    private readonly Strip[] strips;
    private readonly Action<int> paintStrip;
    private DisplayList displayList = null!;
    private List<SKRectI> parts = [];

    /// <param name="pixels">The memory; it must outlive the framebuffer.</param>
    public Framebuffer(SKImageInfo info, nint pixels, int rowBytes)
    {
        this.info = info;
        this.pixels = pixels;
        this.rowBytes = rowBytes;
        strips = new Strip[(info.Height + StripHeight - 1) / StripHeight];
        for (var i = 0; i < strips.Length; i++)
            strips[i] = new Strip(SKSurface.Create(info, pixels, rowBytes), new Rasterizer());
        paintStrip = PaintStrip;
    }

    public SKSizeI Size => info.Size;

    /// <summary>Moves the whole picture right and down; what comes in at the edges is left to be painted.</summary>
    public unsafe void Move(SKPointI shift)
    {
        if (shift == SKPointI.Empty)
            return;
        var length = (info.Width - Math.Abs(shift.X)) * info.BytesPerPixel;
        var (from, to) = (Math.Max(-shift.X, 0) * info.BytesPerPixel, Math.Max(shift.X, 0) * info.BytesPerPixel);
        var count = info.Height - Math.Abs(shift.Y);
        for (var i = 0; i < count; i++)
        {
            // No row may be overwritten before it has moved on.
            var row = shift.Y > 0 ? info.Height - 1 - i : i;
            Row(row - shift.Y).Slice(from, length).CopyTo(Row(row)[to..]);
        }

        Span<byte> Row(int index) => new((byte*)pixels + (nint)index * rowBytes, rowBytes);
    }

    public void Paint(DisplayList displayList, List<SKRectI> parts)
    {
        (this.displayList, this.parts) = (displayList, parts);
        var area = 0L;
        foreach (var part in parts)
            area += (long)part.Width * part.Height;
        // What filters its backdrop reads it, also across the border of a strip.
        if (area > FewPixels && !displayList.HasBackdropFilters)
            Parallel.For(0, strips.Length, paintStrip);
        else
            PaintAll();
    }

    public void Dispose()
    {
        foreach (var strip in strips)
            strip.Surface.Dispose();
    }

    private void PaintAll()
    {
        foreach (var part in parts)
            strips[0].Rasterizer.Paint(displayList, strips[0].Surface.Canvas, part);
    }

    private void PaintStrip(int index)
    {
        var rows = SKRectI.Create(0, index * StripHeight, info.Width, StripHeight);
        foreach (var part in parts)
        {
            if (rows.IntersectsWith(part))
                strips[index].Rasterizer.Paint(displayList, strips[index].Surface.Canvas, SKRectI.Intersect(part, rows));
        }
    }

    /// <summary>Each strip has a canvas of its own over the whole memory, because a canvas belongs to one thread at a time.</summary>
    private readonly record struct Strip(SKSurface Surface, Rasterizer Rasterizer);
}
