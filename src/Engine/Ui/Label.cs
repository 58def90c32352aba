using System.Diagnostics.CodeAnalysis;

namespace Hollowmarch.Engine;

public enum TextAlign { UpperLeft, Upper, UpperRight, Left, Center, Right, LowerLeft, Lower, LowerRight }

/// <summary>A line around the letters.</summary>
/// <param name="Width">Width of the stroke as a fraction of the font size; half of it lies outside the letters.</param>
public readonly record struct TextOutline(Color Color, float Width);

/// <summary>A copy of the letters, outline included, behind the text.</summary>
/// <param name="Offset">Distance as a fraction of the font size, y up.</param>
public readonly record struct TextShadow(Color Color, Vector2 Offset);

/// <summary>
/// Text with tags: size, color, b, s, link, sprite name, indent, margin, mark, noparse, br. It is laid out again only
/// when something that matters has changed.
/// </summary>
public sealed class Label : Graphic
{
    /// <summary>A <see cref="Font"/> whose letters are equally wide, so that columns stand below each other.</summary>
    public const string FixedWidth = "monospace";

    private const float ScaleBeforeWrap = 0.75f;
    private const float SmallestScale = 0.5f;

    private RichText? parsed;
    private ShapedText? shaped;
    private TextLayout? layout;
    private TextLayout? measured;
    private float fittedHeight;
    private TextBlobs? blobs;

    public Label() => RaycastTarget = false;

    /// <summary>Finds the pictures that stand inside texts by their names.</summary>
    public static Func<string, Sprite?>? SpriteSource { get; set; }

    [AllowNull]
    public string Text { get; set => Set(ref field, value ?? ""); } = "";

    /// <summary>False shows tags as they are written.</summary>
    public bool ReadsTags { get; set => Set(ref field, value); } = true;

    public float FontSize { get; set => Set(ref field, value); } = 36;

    /// <summary>A font family to try before the usual ones.</summary>
    public string? Font { get; set => Set(ref field, value); }

    public bool Bold { get; set => Set(ref field, value); } = true;

    public TextAlign Align { get; set => Set(ref field, value); } = TextAlign.Center;

    /// <summary>Breaks lines that are too long for the object's width.</summary>
    public bool Wrap { get; set => Set(ref field, value); } = true;

    /// <summary>Breaks lines so that they are of like length, without a last word on its own, and before the text shrinks.</summary>
    public bool Balances { get; set => Set(ref field, value); }

    /// <summary>Shrinks a text that does not fit, down to three quarters; then it wraps, and shrinks further if it must.</summary>
    public bool AutoSize { get; set => Set(ref field, value); }

    /// <summary>Shows only so many 16-bit characters of the plain text, laid out as if all were there.</summary>
    public int VisibleCharacters
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            ForgetBlobs();
        }
    } = int.MaxValue;

    /// <summary>Colours that a text brings along and that are drawn as others, because they would not be readable here.</summary>
    public IReadOnlyDictionary<Color, Color>? Recolored { get; set; }

    /// <summary>Shows where one may click.</summary>
    public bool UnderlinesLinks { get; set; }

    public TextOutline? Outline { get; set; }

    public TextShadow? Shadow { get; set; }

    /// <summary>The text without its tags.</summary>
    public string PlainText => Parsed.Plain;

    /// <summary>The size that the text takes without wrapping.</summary>
    public Vector2 PreferredSize
    {
        get
        {
            measured ??= new TextLayout(Shaped, float.PositiveInfinity, wrap: false, scale: 1, align: 0);
            return new Vector2(MathF.Ceiling(measured.UsedWidth), MathF.Ceiling(measured.Height));
        }
    }

    /// <summary>The size that the text takes in its rectangle as it is.</summary>
    public Vector2 TextSize
    {
        get
        {
            Layout.Settle();
            return new Vector2(Lines.UsedWidth, Lines.Height);
        }
    }

    private RichText Parsed => parsed ??= RichText.Parse(Text, FontSize, ReadsTags);

    private ShapedText Shaped => shaped ??= new ShapedText(Parsed, FontSize, Font, Bold);

    /// <summary>The id of the link under a screen point, or nothing.</summary>
    public string? LinkAt(Vector2 screenPoint)
    {
        var point = ToLayout(Rect.ScreenToLocal(screenPoint));
        foreach (var span in Shaped.Spans)
        {
            if (span.Style.Link == null)
                continue;
            foreach (var line in Lines.Lines)
            {
                var (start, end) = (Math.Max(span.Start, line.Start), Math.Min(span.End, line.End));
                if (start < end && point.y >= line.Top && point.y < line.Top + line.Height
                    && point.x >= Lines.EdgeOf(line, start) && point.x < Lines.EdgeOf(line, end))
                    return span.Style.Link;
            }
        }
        return null;
    }

    /// <summary>Where a character of the plain text begins, in the object's own coordinates, at the middle of its line.</summary>
    public Vector2 PlaceOf(int character)
    {
        character = Math.Clamp(character, 0, PlainText.Length);
        var line = Lines.LineOf(character);
        return FromLayout(new Vector2(Lines.EdgeOf(line, Math.Min(character, line.End)), line.Top + line.Height / 2));
    }

    /// <summary>The gap between characters that is nearest to a point in the object's own coordinates.</summary>
    public int CharacterAt(Vector2 point)
    {
        point = ToLayout(point);
        var line = Lines.Lines[^1];
        for (var i = Lines.Lines.Count - 1; i >= 0 && point.y < Lines.Lines[i].Top + Lines.Lines[i].Height; i--)
            line = Lines.Lines[i];
        return Lines.NearestGap(line, point.x);
    }

    internal static Sprite? FindSprite(string name)
    {
        var sprite = SpriteSource?.Invoke(name);
        if (sprite == null)
            Log.Warning($"No picture \"{name}\" for a text");
        return sprite;
    }

    /// <summary>The height that the text takes when wrapped to a width.</summary>
    internal float HeightFor(float width)
    {
        if (!Wrap || PreferredSize.x <= width)
            return PreferredSize.y;
        return MathF.Ceiling(LayoutFor(width).Height);
    }

    /// <summary>The letters may reach beyond the object's rectangle, and their outline and shadow do.</summary>
    internal override Rect DrawnRect
    {
        get
        {
            var own = Rect.OwnRect;
            var width = MathF.Max(own.Width, Lines.UsedWidth);
            return new Rect(own.Center.x - width, FromLayout(Vector2.Zero).y - Lines.Height, width * 2, Lines.Height).Grow(FontSize / 2);
        }
    }

    internal override void Draw(ScreenPainter painter)
    {
        var lines = Lines;
        blobs ??= new TextBlobs(Shaped, lines, VisibleCharacters);
        var origin = FromLayout(Vector2.Zero);
        var size = FontSize * lines.Scale;
        DrawMarks(painter, origin);
        if (blobs.Everything is { } letters)
        {
            var stroke = (Outline?.Width ?? 0) * size;
            if (Shadow is { } shadow)
                painter.DrawText(letters, origin + shadow.Offset * size, shadow.Color, this, stroke);
            if (Outline is { } outline)
                painter.DrawText(letters, origin, outline.Color, this, stroke);
            foreach (var (color, fill) in blobs.Fills)
                painter.DrawText(fill, origin, ColorOf(color), this);
        }
        DrawLines(painter, origin);
        DrawSprites(painter, origin);
    }

    private void DrawMarks(ScreenPainter painter, Vector2 origin)
    {
        foreach (var span in Shaped.Spans)
        {
            if (span.Style.Mark is { } color)
                Cover(painter, origin, span, color, static (line, _) => (line.Top, line.Height));
        }
    }

    private void DrawLines(ScreenPainter painter, Vector2 origin)
    {
        foreach (var span in Shaped.Spans)
        {
            if (span.Style.Strike)
                Cover(painter, origin, span, ColorOf(span.Style.Color), static (line, size) => (line.Baseline - size * 0.3f, size * 0.08f));
            if (UnderlinesLinks && span.Style.Link != null)
                Cover(painter, origin, span, ColorOf(span.Style.Color), static (line, size) => (line.Baseline + size * 0.14f, size * 0.05f));
        }
    }

    private Color ColorOf(Color? written) =>
        written is { } color ? Recolored?.GetValueOrDefault(color, color) ?? color : Color.WithAlpha(1);

    private void Cover(ScreenPainter painter, Vector2 origin, StyledSpan span, Color color, Func<TextLine, float, (float Top, float Height)> part)
    {
        foreach (var line in Lines.Lines)
        {
            var (start, end) = (Math.Max(span.Start, line.Start), Math.Min(Math.Min(span.End, line.End), VisibleCharacters));
            if (start >= end)
                continue;
            var (top, height) = part(line, Shaped.SizeOf(span.Style) * Lines.Scale);
            var left = Lines.EdgeOf(line, start);
            painter.FillRect(new Rect(origin.x + left, origin.y - top - height, Lines.EdgeOf(line, end) - left, height), color, this);
        }
    }

    private void DrawSprites(ScreenPainter painter, Vector2 origin)
    {
        foreach (var sprite in Shaped.Sprites)
        {
            if (sprite.Character >= VisibleCharacters)
                continue;
            var line = Lines.LineOf(sprite.Character);
            var height = sprite.Height * Lines.Scale;
            var middle = line.Baseline - Shaped.CapHeight / 2 * sprite.Size * Lines.Scale;
            var left = Lines.EdgeOf(line, sprite.Character);
            painter.DrawSprite(sprite.Sprite, new Rect(origin.x + left, origin.y - middle - height / 2, sprite.Width * Lines.Scale, height), Color.White, this);
        }
    }

    private TextLayout Lines => LayoutFor(Rect.OwnSize.x);

    /// <summary>From the object's own coordinates to those of the lines, whose y goes down.</summary>
    private Vector2 ToLayout(Vector2 point)
    {
        var origin = FromLayout(Vector2.Zero);
        return new Vector2(point.x - origin.x, origin.y - point.y);
    }

    private Vector2 FromLayout(Vector2 point)
    {
        var own = Rect.OwnRect;
        var above = (own.Height - Lines.Height) * ((int)Align / 3 / 2f);
        return new Vector2(own.X + point.x, own.YMax - above - point.y);
    }

    private TextLayout LayoutFor(float width)
    {
        var height = AutoSize ? Rect.OwnSize.y : 0;
        if (layout == null || layout.Width != width || fittedHeight != height)
        {
            fittedHeight = height;
            layout = Fit(width, height);
            ForgetBlobs();
        }
        return layout;
    }

    private TextLayout Fit(float width, float height)
    {
        var align = (int)Align % 3 / 2f;
        if (!AutoSize)
            return Wrapped(width, 1, align);
        var scale = MathF.Min(1, width / MathF.Max(1, PreferredSize.x));
        if (scale >= (Balances ? 1 : ScaleBeforeWrap) || !Wrap)
            return new TextLayout(Shaped, width, wrap: false, MathF.Max(scale, SmallestScale), align);
        for (scale = 1; ; scale -= 0.05f)
        {
            var wrapped = Wrapped(width, scale, align);
            if (scale <= SmallestScale || wrapped.Height <= height)
                return wrapped;
        }
    }

    private TextLayout Wrapped(float width, float scale, float align)
    {
        var lines = new TextLayout(Shaped, width, Wrap, scale, align);
        if (!Balances || lines.Lines.Count < 2 || lines.SplitsWords)
            return lines;
        // Halves the doubt about the narrowest lines that need no more height.
        var (possible, tooMuch) = (0f, width);
        while (tooMuch - possible > width / 100)
        {
            var unused = (possible + tooMuch) / 2;
            var narrower = new TextLayout(Shaped, width, wrap: true, scale, align, unused);
            if (narrower.Height <= lines.Height && !narrower.SplitsWords)
                (lines, possible) = (narrower, unused);
            else
                tooMuch = unused;
        }
        return lines;
    }

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        parsed = null;
        shaped = null;
        layout = measured = null;
        ForgetBlobs();
        if (SceneObject != null)
            Layout.ContentChanged(Rect);
    }

    /// <summary>Letters lie outside the managed memory, where the collector does not see how many there are.</summary>
    protected override void OnDestroyed() => ForgetBlobs();

    private void ForgetBlobs()
    {
        blobs?.Dispose();
        blobs = null;
    }
}
