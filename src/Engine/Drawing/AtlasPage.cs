using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>
/// An image with many cached pictures on it. The graphics card draws a row of sprites in one go as long as they share a
/// page; the processor is faster with one image for each, so there, as for very large ones, a page holds a single one.
/// </summary>
internal sealed class AtlasPage : IDisposable
{
    private const int Side = 2048;
    private const int Gap = 2;
    private const int LargestShared = 700;

    private readonly List<CachedPicture> copies = [];
    private readonly GRContext? graphics;
    private readonly SKSurface? surface;
    private SKImage? image;
    private int x;
    private int y;
    private int rowHeight;
    private int filled;

    private AtlasPage(GRContext? graphics, SKSurface? surface) => (this.graphics, this.surface) = (graphics, surface);

    public int Area => Image.Width * Image.Height;

    public SKImage Image => image ??= surface!.Snapshot();

    public static AtlasPage For(SKImage first, GRContext? graphics)
    {
        var shared = graphics != null && !IsTooLarge(first)
            ? SKSurface.Create(graphics, budgeted: false, new SKImageInfo(Side, Side))
            : null;
        return new AtlasPage(graphics, shared);
    }

    /// <summary>What is still kept here and was seen after that frame.</summary>
    public List<CachedPicture> SeenSince(long frame) => copies.FindAll(copy => IsSeen(copy, frame));

    /// <summary>How much of the page that takes; asked each second, so without a list.</summary>
    public int AreaSeenSince(long frame)
    {
        var area = 0;
        foreach (var copy in copies)
            area += IsSeen(copy, frame) ? copy.Area : 0;
        return area;
    }

    /// <summary>
    /// A page that holds more of what is gone than of what is seen takes no more, so that the seen can move away. It is asked
    /// again until it is empty: some copies are only seen again after the others have left.
    /// </summary>
    public bool CloseIfSparse(int seen)
    {
        if (surface == null || filled - seen < Math.Max(seen, Area / 4))
            return false;
        x = y = Side;
        return true;
    }

    /// <summary>Takes the image over, unless it does not fit.</summary>
    public bool TryAdd(CachedPicture copy, SKImage drawn)
    {
        if (surface == null)
        {
            if (image != null)
                return false;
            copy.PutOn(this, default);
            image = graphics == null ? drawn : Upload(drawn, graphics);
        }
        else
        {
            if (IsTooLarge(drawn) || !FindPlace(drawn.Width, drawn.Height))
                return false;
            // The old snapshot must go first, or the whole page would be copied to keep it as it was.
            image?.Dispose();
            image = null;
            // With a row of its own edge around it: a copy that is not seen dot by dot is read half a pixel beyond.
            using var shader = drawn.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Nearest), SKMatrix.CreateTranslation(x, y));
            using var overwrite = new SKPaint { Shader = shader, BlendMode = SKBlendMode.Src };
            surface.Canvas.DrawRect(x - 1, y - 1, drawn.Width + 2, drawn.Height + 2, overwrite);
            copy.PutOn(this, new SKPointI(x, y));
            x += drawn.Width + Gap;
            drawn.Dispose();
        }
        copy.Use();
        copies.Add(copy);
        filled += copy.Area;
        return true;
    }

    public void Dispose()
    {
        foreach (var copy in copies)
        {
            if (copy.Page == this)
                copy.Forget();
        }
        image?.Dispose();
        surface?.Dispose();
    }

    /// <summary>Moves the image to the graphics card, so that it is not kept twice.</summary>
    private static SKImage Upload(SKImage drawn, GRContext graphics)
    {
        if (drawn.ToTextureImage(graphics) is not { } uploaded)
            return drawn;
        drawn.Dispose();
        return uploaded;
    }

    private static bool IsTooLarge(SKImage drawn) => Math.Max(drawn.Width, drawn.Height) > LargestShared;

    private bool IsSeen(CachedPicture copy, long frame) => copy.Page == this && copy.LastUsed > frame;

    private bool FindPlace(int width, int height)
    {
        if (x + width > Side)
        {
            if (y + rowHeight + Gap + height > Side)
                return false;
            x = 0;
            y += rowHeight + Gap;
            rowHeight = 0;
        }
        if (y + height > Side)
            return false;
        rowHeight = Math.Max(rowHeight, height);
        return true;
    }
}
