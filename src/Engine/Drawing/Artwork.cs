using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace Hollowmarch.Engine;

/// <summary>Which parts of a drawing are shown.</summary>
internal enum ArtworkParts { All, WithoutShadow, ShadowOnly }

/// <summary>
/// A vector drawing, with the pixel copies made of it at the sizes in which it is seen. Copies are drawn aside while the
/// nearest one stands in, so that a picture is sharp whenever it rests, at any window size and zoom.
/// </summary>
internal sealed class Artwork(string name, string? file, Vector2 size, Border border, ArtworkParts parts)
{
    private const int LargestCopy = 2048;

    /// <summary>By so much a copy may be enlarged while its size changes.</summary>
    private const float Step = 1.5f;

    private const string Placeholder = """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 128 128">
          <rect x="12" y="12" width="104" height="104" rx="22" fill="#f7d9ff" stroke="#a01c8c" stroke-width="6" stroke-dasharray="16 10" stroke-linecap="round"/>
          <path d="M46 50C46 26 84 26 82 50C81 64 64 62 64 78M64 95V95.1" fill="none" stroke="#a01c8c" stroke-width="12" stroke-linecap="round"/>
        </svg>
        """;

    private readonly List<CachedPicture> copies = [];
    private readonly Lock reading = new();
    private SKPicture? drawing;

    /// <summary>Size in the drawing's own measure.</summary>
    public Vector2 Size { get; } = size;

    /// <summary>Width of the parts that keep their size when the picture is stretched, in the same measure.</summary>
    public Border Border { get; } = border;

    /// <summary>Looks nearly the same and stands in while there is no copy of this one: what is lifted for the first time does not blink.</summary>
    public Artwork? Twin { get; set; }

    /// <summary>The copy to draw now: the very size and colours when there is one, else the best stand-in.</summary>
    /// <param name="stays">False for sizes that only pass by; a copy for them is made in rough steps, and only when nothing else would do.</param>
    /// <param name="natural">Pixels for one unit of the drawing: the first of these steps.</param>
    public CachedPicture? Pick(int width, int height, ColorEffect effect, bool stays, float natural) =>
        PickOwn(width, height, effect, stays, natural) ?? Twin?.FindStandIn(effect);

    private CachedPicture? PickOwn(int width, int height, ColorEffect effect, bool stays, float natural)
    {
        CachedPicture? best = null;
        var isRequested = false;
        foreach (var copy in copies)
        {
            var fits = copy.Width == width && copy.Height == height && copy.Effect == effect;
            if (!copy.IsReady)
                isRequested |= fits || !stays;
            else if (fits)
                return copy;
            else if ((copy.Effect == effect || copy.Effect.IsPlain) && (best == null || IsBetter(copy, best, width, effect)))
                best = copy;
        }
        if (isRequested || !stays && best != null && width <= best.Width * Step)
            return best;
        if (!stays)
        {
            // What never rests, like a gift that bobs, would otherwise stay a blur when it is large.
            while (Pixels(Size.x * natural) * Step < width)
                natural *= Step;
            width = Pixels(Size.x * natural);
            height = Pixels(Size.y * natural);
            effect = best?.Effect ?? effect;
        }
        var made = new CachedPicture(this, width, height, effect);
        copies.Add(made);
        RasterCache.Request(made);
        return made.IsReady ? made : best;
    }

    /// <summary>Whole pixels that cover a length. Neighbours may share a row of pixels but never leave one open.</summary>
    public static int Pixels(float length) => Math.Clamp((int)MathF.Ceiling(length - 0.01f), 1, LargestCopy);

    public void ReadAhead() => Read();

    public void Forget(CachedPicture copy) => copies.Remove(copy);

    /// <summary>Draws the lines and shapes themselves, into the rectangle from (0, 0) to this size.</summary>
    public void Draw(SKCanvas canvas, float width, float height)
    {
        var saved = canvas.Save();
        canvas.ClipRect(new SKRect(0, 0, width, height));
        canvas.Scale(width / Size.x, height / Size.y);
        canvas.DrawPicture(Read());
        canvas.RestoreToCount(saved);
    }

    /// <summary>Enlarging blurs and reducing hardly does, so larger copies are the better stand-ins.</summary>
    private static bool IsBetter(CachedPicture copy, CachedPicture than, int width, ColorEffect effect)
    {
        if (copy.Effect == effect != (than.Effect == effect))
            return copy.Effect == effect;
        if (copy.Width >= width != than.Width >= width)
            return copy.Width >= width;
        return Math.Abs(copy.Width - width) < Math.Abs(than.Width - width);
    }

    /// <summary>Apart, because it allocates, and nearly every copy is there when it is asked for.</summary>
    private CachedPicture? FindStandIn(ColorEffect effect) => copies.Find(copy => copy.IsReady && (copy.Effect == effect || copy.Effect.IsPlain));

    private SKPicture Read()
    {
        lock (reading)
        {
            if (drawing != null)
                return drawing;
            try
            {
                if (file != null)
                {
                    using var stream = File.OpenRead(file); // the path would be taken for an address
                    drawing = Record(Select(XDocument.Load(stream)));
                }
            }
            catch (Exception exception) // a damaged picture can fail in many ways
            {
                Log.Error($"Picture \"{name}\" cannot be read: {exception.Message}");
            }
            return drawing ??= Record(Placeholder)!;
        }
    }

    private string Select(XDocument document)
    {
        var groups = document.Root!.Elements().Where(static e => e.Name.LocalName != "defs").ToList();
        foreach (var group in groups)
        {
            var isGround = (string?)group.Attribute("id") is "shadow" or "halo";
            if (parts == ArtworkParts.WithoutShadow && isGround || parts == ArtworkParts.ShadowOnly && (string?)group.Attribute("id") != "shadow")
                group.Remove();
        }
        return document.ToString(SaveOptions.DisableFormatting);
    }

    /// <summary>Keeps the shapes and lets go of the much larger document that they came from.</summary>
    private static SKPicture? Record(string text)
    {
        using var svg = new SKSvg();
        if (svg.FromSvg(text) is not { } picture)
            return null;
        using var recorder = new SKPictureRecorder();
        picture.Playback(recorder.BeginRecording(picture.CullRect));
        return recorder.EndRecording();
    }
}
