using SkiaSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Hollowmarch.Engine;

/// <summary>Letters of one font and one style, in one long line.</summary>
internal sealed record GlyphRun(
    int Start, int End, TextStyle Style, FontFace Face, float Size, ushort[] Glyphs, SKPoint[] Places, int[] Characters)
{
    /// <summary>The character after the one that the glyph shows; more than one apart for ligatures and surrogates.</summary>
    public int EndOf(int glyph)
    {
        for (var next = glyph + 1; next < Characters.Length; next++)
        {
            if (Characters[next] > Characters[glyph])
                return Characters[next];
        }
        return End;
    }
}

/// <summary>A picture that stands in the text like a letter.</summary>
internal sealed record InlineSprite(int Character, Sprite Sprite, float Size, float Width, float Height);

/// <summary>
/// A text turned into glyphs, as if it stood in one endless line. Breaking it into lines of any width is cheap
/// after that, and so is drawing it at another scale.
/// </summary>
internal sealed class ShapedText
{
    /// <summary>Height of an inline sprite as a multiple of the font size.</summary>
    private const float SpriteHeight = 1.4f;

    private readonly RichText text;
    private readonly float fontSize;
    private readonly string? family;
    private readonly bool bold;

    public ShapedText(RichText text, float fontSize, string? family, bool bold)
    {
        this.text = text;
        this.fontSize = fontSize;
        this.family = family;
        this.bold = bold;
        Edges = new float[text.Plain.Length + 1];
        var metrics = Fonts.For('x', family, bold).At(100).Metrics;
        Ascent = -metrics.Ascent / 100;
        Descent = metrics.Descent / 100;
        CapHeight = metrics.CapHeight > 0 ? metrics.CapHeight / 100 : 0.7f;
        var pen = 0f;
        foreach (var span in text.Spans)
            pen = Shape(span, pen);
        Edges[^1] = pen;
    }

    public string Plain => text.Plain;

    public List<StyledSpan> Spans => text.Spans;

    public List<GlyphRun> Runs { get; } = [];

    public List<InlineSprite> Sprites { get; } = [];

    /// <summary>Where each character begins in the endless line, and the end of the last one.</summary>
    public float[] Edges { get; }

    // The first font's measures hold for all, so that a foreign letter does not push its line down.
    public float Ascent { get; }

    public float Descent { get; }

    public float CapHeight { get; }

    public float SizeOf(TextStyle style) => style.Size ?? fontSize;

    private float Shape(StyledSpan span, float pen)
    {
        if (span.Style.Sprite is { } name)
            return Place(name, span, pen);
        var start = span.Start;
        while (start < span.End)
        {
            if (Plain[start] == '\n')
            {
                Edges[start++] = pen;
                continue;
            }
            var face = FaceAt(start, span.Style, out var next);
            // Blanks and marks stay with the letters before them when their font has them.
            while (next < span.End && Plain[next] != '\n' && (Joins(next, face) || FaceAt(next, span.Style, out _) == face))
                next += char.IsHighSurrogate(Plain[next]) && next + 1 < Plain.Length ? 2 : 1;
            next = Math.Min(next, span.End);
            pen = Shape(start, next, span.Style, face, pen);
            start = next;
        }
        return pen;
    }

    private bool Joins(int at, FontFace face) =>
        (char.IsWhiteSpace(Plain[at]) || char.IsPunctuation(Plain[at]) || char.GetUnicodeCategory(Plain[at]) == System.Globalization.UnicodeCategory.NonSpacingMark)
        && face.Has(Plain[at]);

    private FontFace FaceAt(int at, TextStyle style, out int next)
    {
        var paired = at + 1 < Plain.Length && char.IsSurrogatePair(Plain[at], Plain[at + 1]);
        next = at + (paired ? 2 : 1);
        var character = paired ? char.ConvertToUtf32(Plain[at], Plain[at + 1]) : Plain[at];
        return Fonts.For(character, family, bold || style.Bold);
    }

    private float Shape(int start, int end, TextStyle style, FontFace face, float pen)
    {
        using var buffer = new Buffer();
        buffer.AddUtf16(Plain.AsSpan(), start, end - start);
        buffer.GuessSegmentProperties();
        var size = SizeOf(style);
        var shaped = face.Shaper.Shape(buffer, pen, 0, face.At(size));
        var glyphs = Array.ConvertAll(shaped.Codepoints, static glyph => (ushort)glyph);
        var characters = Array.ConvertAll(shaped.Clusters, static cluster => (int)cluster);
        var run = new GlyphRun(start, end, style, face, size, glyphs, shaped.Points, characters);
        Runs.Add(run);
        var penAfter = pen + shaped.Width;
        for (var i = 0; i < glyphs.Length; i++)
        {
            var (first, after) = (characters[i], run.EndOf(i));
            if (i > 0 && characters[i - 1] == first)
                continue;
            var right = after < end ? shaped.Points[Array.IndexOf(characters, after)].X : penAfter;
            for (var character = first; character < after; character++)
                Edges[character] = shaped.Points[i].X + (right - shaped.Points[i].X) * (character - first) / (after - first);
        }
        return penAfter;
    }

    private float Place(string name, StyledSpan span, float pen)
    {
        Edges[span.Start] = pen;
        if (Label.FindSprite(name) is not { } sprite)
            return pen;
        var size = SizeOf(span.Style);
        var height = size * SpriteHeight;
        var width = sprite.Size.y > 0 ? height * sprite.Size.x / sprite.Size.y : height;
        Sprites.Add(new InlineSprite(span.Start, sprite, size, width, height));
        return pen + width + size * 0.1f;
    }
}
