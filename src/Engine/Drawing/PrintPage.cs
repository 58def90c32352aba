using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>
/// An image with many prints on it. The graphics card draws a row of sprites in one go as long as they share a page; the
/// processor is faster with one image for each, so there, as for very large prints, a page holds a single one.
/// </summary>
internal sealed class PrintPage : IDisposable
{
    private const int Side = 2048;
    private const int Gap = 2;
    private const int LargestGuest = 700;

    private static readonly SKPaint Overwrite = new() { BlendMode = SKBlendMode.Src };

    private readonly List<Print> prints = [];
    private readonly GRContext? graphics;
    private readonly SKSurface? surface;
    private SKImage? image;
    private int x;
    private int y;
    private int rowHeight;

    private PrintPage(GRContext? graphics, SKSurface? surface) => (this.graphics, this.surface) = (graphics, surface);

    /// <summary>The frame in which something of it was last seen.</summary>
    public long LastUsed { get; private set; }

    public int Area => Image.Width * Image.Height;

    public SKImage Image => image ??= surface!.Snapshot();

    public static PrintPage For(SKImage first, GRContext? graphics)
    {
        var shared = graphics != null && !IsTooLarge(first)
            ? SKSurface.Create(graphics, budgeted: false, new SKImageInfo(Side, Side))
            : null;
        return new PrintPage(graphics, shared);
    }

    public void Use() => LastUsed = PrintRoom.Frame;

    /// <summary>Takes the image over, unless it does not fit.</summary>
    public bool TryAdd(Print print, SKImage drawn)
    {
        if (surface == null)
        {
            if (image != null)
                return false;
            print.PutOn(this, new SKRect(0, 0, drawn.Width, drawn.Height));
            image = graphics == null ? drawn : Upload(drawn, graphics);
        }
        else
        {
            if (IsTooLarge(drawn) || !FindPlace(drawn.Width, drawn.Height))
                return false;
            // The old snapshot must go first, or the whole page would be copied to keep it as it was.
            image?.Dispose();
            image = null;
            surface.Canvas.DrawImage(drawn, x, y, new SKSamplingOptions(SKFilterMode.Nearest), Overwrite);
            print.PutOn(this, SKRect.Create(x, y, drawn.Width, drawn.Height));
            x += drawn.Width + Gap;
            drawn.Dispose();
        }
        Use();
        prints.Add(print);
        return true;
    }

    public void Dispose()
    {
        foreach (var print in prints)
            print.Forget();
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

    private static bool IsTooLarge(SKImage drawn) => Math.Max(drawn.Width, drawn.Height) > LargestGuest;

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
