using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>A pixel copy of an artwork.</summary>
internal sealed class Print(Artwork artwork, int width, int height, Finish finish)
{
    private SKLattice? lattice;

    public Artwork Artwork { get; } = artwork;

    public int Width { get; } = width;

    public int Height { get; } = height;

    public Finish Finish { get; } = finish;

    public PrintPage? Page { get; set; }

    /// <summary>Where on the page.</summary>
    public SKRect Source { get; set; }

    public bool IsReady => Page != null;

    /// <summary>Where the copy may be stretched: between the edges that keep their size.</summary>
    public SKLattice Lattice => lattice ??= MakeLattice();

    private SKLattice MakeLattice()
    {
        var (bounds, border, scale) = (SKRectI.Round(Source), Artwork.Border, Height / Artwork.Size.y);
        return new SKLattice
        {
            Bounds = bounds,
            XDivs = Cuts(bounds.Left, bounds.Right, border.Left * scale, border.Right * scale),
            YDivs = Cuts(bounds.Top, bounds.Bottom, border.Top * scale, border.Bottom * scale),
        };
    }

    /// <summary>Rounded down, because between the cuts there must be something left to stretch.</summary>
    private static int[] Cuts(int from, int to, float first, float last) =>
        first + last < 1 ? [] : [from + (int)first, to - (int)last];
}
