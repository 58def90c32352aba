namespace Hollowmarch.Engine;

/// <summary>One line of a laid out text. Places are measured from the layout's upper left corner, y down.</summary>
internal readonly record struct TextLine(int Start, int End, float Left, float Top, float Baseline, float Height);

/// <summary>A text broken into lines for a certain width.</summary>
internal sealed class TextLayout
{
    private const string NeverFirst = "、。，．・：；？！）」』】〕〉》］｝ーぁぃぅぇぉっゃゅょァィゥェォッャュョ々…‥";
    private const string NeverLast = "（「『【〔〈《［｛";

    private readonly ShapedText text;
    private readonly List<TextLine> lines = [];

    /// <param name="width">Room for a line.</param>
    /// <param name="scale">Draws the text smaller or larger than it was shaped.</param>
    /// <param name="align">0 puts lines to the left, 0.5 in the middle, 1 to the right.</param>
    /// <param name="unused">So much of the width no line fills.</param>
    public TextLayout(ShapedText text, float width, bool wrap, float scale, float align, float unused = 0)
    {
        this.text = text;
        Scale = scale;
        Width = width;
        var start = 0;
        while (start <= text.Plain.Length)
        {
            var style = StyleAt(start);
            var size = text.SizeOf(style) * scale;
            var left = style.Indent.In(size, width) + style.Margin.In(size, width);
            var room = width - left - style.Margin.In(size, width);
            var end = EndOfLine(start, wrap ? (room - unused) / scale : float.PositiveInfinity, out var next);
            AddLine(start, end, left, room, align);
            start = next;
        }
    }

    public List<TextLine> Lines => lines;

    public float Scale { get; }

    public float Width { get; }

    public float Height { get; private set; }

    /// <summary>Some word was too long for a line.</summary>
    public bool SplitsWords { get; private set; }

    /// <summary>The right end of the longest line when lines start at the left.</summary>
    public float UsedWidth { get; private set; }

    /// <summary>Where a character begins, measured from the left of the layout.</summary>
    public float EdgeOf(in TextLine line, int character) =>
        line.Left + (text.Edges[character] - text.Edges[line.Start]) * Scale;

    public TextLine LineOf(int character)
    {
        var found = lines[0];
        foreach (var line in lines)
        {
            if (line.Start <= character)
                found = line;
        }
        return found;
    }

    /// <summary>The gap between characters that is nearest to a place on a line.</summary>
    public int NearestGap(in TextLine line, float x)
    {
        var gap = line.Start;
        while (gap < line.End && (EdgeOf(line, gap) + EdgeOf(line, gap + 1)) / 2 < x)
            gap++;
        return gap > line.Start && char.IsLowSurrogate(text.Plain, Math.Min(gap, text.Plain.Length - 1)) && gap < text.Plain.Length ? gap + 1 : gap;
    }

    private TextStyle StyleAt(int character)
    {
        foreach (var span in text.Spans)
        {
            if (character < span.End)
                return span.Style;
        }
        return text.Spans.Count > 0 ? text.Spans[^1].Style : TextStyle.Plain;
    }

    private int EndOfLine(int start, float room, out int next)
    {
        var plain = text.Plain;
        var edges = text.Edges;
        var lastBreak = -1;
        for (var i = start; i < plain.Length; i++)
        {
            if (plain[i] == '\n')
            {
                next = i + 1;
                return i;
            }
            if (i > start && CanBreakBefore(i))
                lastBreak = i;
            // A blank may hang over the edge; half a unit forgives rounding of widths made from this very text.
            if (plain[i] == ' ' || edges[i + 1] - edges[start] <= room + 0.5f || i == start)
                continue;
            SplitsWords |= lastBreak <= start;
            next = lastBreak > start ? lastBreak : char.IsLowSurrogate(plain[i]) && i - 1 > start ? i - 1 : i;
            var end = next;
            while (end > start && plain[end - 1] == ' ')
                end--;
            return end;
        }
        next = plain.Length + 1;
        return plain.Length;
    }

    private bool CanBreakBefore(int i)
    {
        var (before, after) = (text.Plain[i - 1], text.Plain[i]);
        if (before == ' ' || before == '\u200B')
            return after != ' ';
        if (before == '-' && i > 1 && char.IsLetter(text.Plain[i - 2]))
            return char.IsLetter(after);
        return (IsEastern(before) || IsEastern(after)) && after != ' ' && !NeverFirst.Contains(after) && !NeverLast.Contains(before);
    }

    /// <summary>Chinese and Japanese break between any two characters, Korean at its blanks.</summary>
    private static bool IsEastern(char c) => c is >= '\u2E80' and <= '\u9FFF' or >= '\uF900' and <= '\uFAFF' or >= '\uFF00' and <= '\uFFEF';

    private void AddLine(int start, int end, float left, float room, float align)
    {
        var size = text.SizeOf(StyleAt(start));
        foreach (var span in text.Spans)
        {
            if (span.Start < end && span.End > start)
                size = span.Start <= start ? text.SizeOf(span.Style) : MathF.Max(size, text.SizeOf(span.Style));
        }
        size *= Scale;
        var length = (text.Edges[end] - text.Edges[start]) * Scale;
        UsedWidth = MathF.Max(UsedWidth, left + length);
        if (float.IsFinite(room))
            left += (room - length) * align;
        var height = (text.Ascent + text.Descent) * size;
        lines.Add(new TextLine(start, end, left, Height, Height + text.Ascent * size, height));
        Height += height;
    }
}
