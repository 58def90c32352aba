using System.Globalization;
using System.Xml;

namespace Hollowmarch.Engine;

/// <summary>A picture of an atlas, drawn sharp at whatever size it is seen.</summary>
public sealed class Sprite
{
    /// <summary>Units of the picture's own measure for one world unit: a picture of 128 fills a cell of 1.25.</summary>
    public const float PixelsPerUnit = 102.4f;

    private static readonly Dictionary<string, Sprite> Known = [];
    private static readonly Vector2 PlaceholderSize = new(128, 128);

    private readonly string? file;
    private Sprite? icon;
    private Sprite? shadow;

    private Sprite(string name, string? file, Vector2 pixelSize, Border border, ArtworkParts parts = ArtworkParts.All)
    {
        Name = name;
        PixelSize = pixelSize;
        this.file = file;
        Artwork = new Artwork(name, file, pixelSize, border, parts);
    }

    /// <summary>"atlas@picture".</summary>
    public string Name { get; }

    /// <summary>Size in the picture's own measure, which is also its natural size on a canvas.</summary>
    public Vector2 PixelSize { get; }

    /// <summary>Size in world units.</summary>
    public Vector2 Size => PixelSize / PixelsPerUnit;

    /// <summary>Width of the parts that keep their size when the picture is stretched, in the picture's own measure.</summary>
    public Border Border => Artwork.Border;

    /// <summary>The same picture without ground shadow and glow, as it is shown in lists and on buttons.</summary>
    public Sprite Icon => icon ??= MakeIcon();

    /// <summary>The ground shadow alone, so that it can stay below while the thing is lifted.</summary>
    public Sprite Shadow => shadow ??= new Sprite(Name, file, PixelSize, Border, ArtworkParts.ShadowOnly);

    internal Artwork Artwork { get; }

    /// <summary>False for the placeholder of a missing picture.</summary>
    public bool Exists => file != null;

    /// <summary>The picture of that name: "objects@log_1" is the file Art/objects/log_1.svg. A missing one gives a
    /// placeholder that nobody can overlook, and one line in the log.</summary>
    public static Sprite Load(string name)
    {
        if (Known.TryGetValue(name, out var sprite))
            return sprite;
        var parts = name.Split('@');
        var file = parts is [var atlas, var picture] ? Resources.FindFile($"Art/{atlas}/{picture}.svg") : null;
        if (file == null || !TryRead(file, out var size, out var border))
        {
            Log.Error($"There is no picture \"{name}\"");
            file = null;
            size = PlaceholderSize;
            border = default;
        }
        return Known[name] = new Sprite(name, file, size, border);
    }

    /// <summary>Reads the drawing on another thread, so that its first copy comes sooner.</summary>
    public void ReadAhead() => Task.Run(Artwork.ReadAhead);

    /// <summary>Has a copy drawn on another thread, before it is first seen.</summary>
    /// <param name="width">On the canvas. The height follows from the picture.</param>
    public void DrawAhead(float width) => At(width / PixelSize.x * Screen.PixelsPerUnit, Stillness.Long);

    /// <summary>Lets this frame wait for all copies that it shows: it stands for a while, and would be seen half built.</summary>
    public static void FinishFrame() => RasterCache.AtOnce = true;

    /// <summary>A copy in the picture's own colours. Nothing while the first one is being made.</summary>
    /// <param name="scale">Pixels for one unit of the picture's own measure.</param>
    /// <param name="rest">For how many frames this scale has been seen; see <see cref="Stillness"/>.</param>
    internal CachedPicture? At(float scale, int rest) => Artwork.Pick(
        Artwork.Pixels(PixelSize.x * scale), Artwork.Pixels(PixelSize.y * scale), ColorEffect.Plain, rest >= Stillness.Long, Screen.PixelsPerUnit);

    internal static void Reset() => Known.Clear();

    private Sprite MakeIcon()
    {
        var made = new Sprite(Name, file, PixelSize, Border, ArtworkParts.WithoutShadow);
        made.icon = made;
        (made.Artwork.Twin, Artwork.Twin) = (Artwork, made.Artwork);
        return made;
    }

    /// <summary>Reads the picture's first line alone: its size, and the fixed edges in "data-border" (sides, top and bottom).</summary>
    private static bool TryRead(string file, out Vector2 size, out Border border)
    {
        (size, border) = (default, default);
        try
        {
            // Given the path, readers of XML take it for an address, in which "%20" is a blank.
            using var stream = File.OpenRead(file);
            using var reader = XmlReader.Create(stream);
            reader.MoveToContent();
            if (Numbers(reader.GetAttribute("viewBox")) is not [_, _, > 0 and var width, > 0 and var height])
                return false;
            size = new Vector2(width, height);
            if (Numbers(reader.GetAttribute("data-border")) is [var sides, var ends])
                border = new Border(sides, ends, sides, ends);
            return true;
        }
        catch (Exception exception) when (exception is XmlException or IOException or UnauthorizedAccessException or FormatException)
        {
            Log.Error($"{file}: {exception.Message}");
            return false;
        }
    }

    private static float[] Numbers(string? text) =>
        text == null ? [] : text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static part => float.Parse(part, CultureInfo.InvariantCulture)).ToArray();
}

/// <summary>Distances from the four edges.</summary>
public readonly record struct Border(float Left, float Bottom, float Right, float Top);
