using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>The glyphs of a laid out text as Skia draws them fastest: one piece for each colour, and one of all.</summary>
internal sealed class TextBlobs : IDisposable
{
    private readonly List<(Color? Color, SKTextBlob Blob)> fills = [];

    /// <param name="visible">Only characters before this one are shown.</param>
    public TextBlobs(ShapedText text, TextLayout layout, int visible)
    {
        using var builder = new SKTextBlobBuilder();
        Everything = Build(builder, text, layout, visible, static (_, _) => true, null);
        if (Everything == null)
            return;
        foreach (var run in text.Runs)
        {
            var color = run.Style.Color;
            if (fills.Exists(fill => fill.Color == color))
                continue;
            var single = text.Runs.TrueForAll(other => other.Style.Color == color);
            var blob = single ? Everything : Build(builder, text, layout, visible, static (other, wanted) => other.Style.Color == wanted, color);
            if (blob != null)
                fills.Add((color, blob));
        }
    }

    /// <summary>All letters, for outlines and shadows; nothing when none is visible.</summary>
    public SKTextBlob? Everything { get; }

    public List<(Color? Color, SKTextBlob Blob)> Fills => fills;

    public void Dispose()
    {
        foreach (var (_, blob) in fills)
            blob.Dispose();
        Everything?.Dispose();
    }

    private static SKTextBlob? Build(
        SKTextBlobBuilder builder, ShapedText text, TextLayout layout, int visible, Func<GlyphRun, Color?, bool> fits, Color? color)
    {
        foreach (var line in layout.Lines)
        {
            foreach (var run in text.Runs)
            {
                if (run.Start < line.End && run.End > line.Start && fits(run, color))
                    Add(builder, run, line, text.Edges[line.Start], layout.Scale, visible);
            }
        }
        return builder.Build();
    }

    private static void Add(SKTextBlobBuilder builder, GlyphRun run, in TextLine line, float lineStart, float scale, int visible)
    {
        var glyphs = new List<ushort>(run.Glyphs.Length);
        var places = new List<SKPoint>(run.Glyphs.Length);
        for (var i = 0; i < run.Glyphs.Length; i++)
        {
            var character = run.Characters[i];
            if (character < line.Start || character >= line.End || run.EndOf(i) > visible)
                continue;
            glyphs.Add(run.Glyphs[i]);
            places.Add(new SKPoint(line.Left + (run.Places[i].X - lineStart) * scale, line.Baseline + run.Places[i].Y * scale));
        }
        if (glyphs.Count > 0)
            builder.AddPositionedRun(glyphs.ToArray(), run.Face.At(run.Size * scale), places.ToArray());
    }
}
