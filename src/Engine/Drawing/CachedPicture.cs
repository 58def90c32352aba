using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>A pixel copy of an artwork, in the <see cref="RasterCache"/>.</summary>
internal sealed class CachedPicture(Artwork artwork, int width, int height, ColorEffect effect)
{
    private SKPointI corner;

    public Artwork Artwork { get; } = artwork;

    public int Width { get; } = width;

    public int Height { get; } = height;

    public int Area => Width * Height;

    public ColorEffect Effect { get; } = effect;

    /// <summary>Where it is kept; it may move to another one.</summary>
    public AtlasPage? Page { get; private set; }

    public bool IsReady => Page != null;

    /// <summary>The frame in which it was last seen.</summary>
    public long LastUsed { get; private set; }

    public SKRect Whole => SKRect.Create(Width, Height);

    /// <summary>Where the copy may be stretched: between the edges that keep their size.</summary>
    public SKLattice Lattice { get; private set; }

    public void Use() => LastUsed = RasterCache.Frame;

    /// <summary>Where a part of the copy lies on its page.</summary>
    public SKRect OnPage(SKRect part)
    {
        part.Offset(corner);
        return part;
    }

    public void PutOn(AtlasPage page, SKPointI place)
    {
        (Page, corner) = (page, place);
        var (bounds, border, scale) = (SKRectI.Create(place.X, place.Y, Width, Height), Artwork.Border, Height / Artwork.Size.y);
        Lattice = new SKLattice
        {
            Bounds = bounds,
            XDivs = Cuts(bounds.Left, bounds.Right, border.Left * scale, border.Right * scale),
            YDivs = Cuts(bounds.Top, bounds.Bottom, border.Top * scale, border.Bottom * scale),
        };
    }

    /// <summary>The page is gone, and the copy with it.</summary>
    public void Forget()
    {
        Page = null;
        Artwork.Forget(this);
    }

    /// <summary>Rounded down, because between the cuts there must be something left to stretch.</summary>
    private static int[] Cuts(int from, int to, float first, float last) =>
        first + last < 1 ? [] : [from + (int)first, to - (int)last];
}
