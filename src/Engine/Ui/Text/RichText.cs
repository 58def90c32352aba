/*
 * Parses a tagged string once, in the constructor, into plain text and a list of styled spans.
 * Read scans the characters and hands what stands between angle brackets to Apply, which opens a
 * tag, closes one or refuses it; what is refused is copied as text. Style changes go through
 * Restyle, which first ends the running span in the old style. The spans therefore follow each
 * other without gaps or overlaps, cover the whole plain text and are never empty.
 */
using System.Globalization;
using System.Text;

namespace Hollowmarch.Engine;

/// <summary>A stretch of the plain text in one style.</summary>
internal readonly record struct StyledSpan(int Start, int End, TextStyle Style);

/// <summary>
/// Splits a text into what is read and how it looks. Tags may stay open until the end; what is no known tag is text.
/// </summary>
internal sealed class RichText
{
    /// <summary>Stands in the plain text where a sprite is shown.</summary>
    public const char SpriteCharacter = '\uFFFC';

    private readonly StringBuilder plain = new();
    private readonly List<StyledSpan> spans = [];
    /// <summary>
    /// Innermost last, each with the full style that held before the tag was opened.
    /// </summary>
    private readonly List<(string Tag, TextStyle Before)> open = [];
    private TextStyle style = TextStyle.Plain;
    private int spanStart;

    private RichText(string source, float fontSize, bool tags)
    {
        if (tags && source.Contains('<'))
            Read(source, fontSize);
        else
            plain.Append(source);
        // The last stretch has no tag after it to end it. Text without tags becomes one span, an
        // empty text none.
        EndSpan();
        Plain = plain.ToString();
    }

    /// <summary>The text without tags.</summary>
    public string Plain { get; }

    public List<StyledSpan> Spans => spans;

    public static RichText Parse(string source, float fontSize, bool tags = true) => new(source, fontSize, tags);

    private void Read(string source, float fontSize)
    {
        var literal = false;
        for (var i = 0; i < source.Length;)
        {
            // In "2 < 3 <b>x</b>" the first bracket pairs with the end of <b>; "3 <b" is no known
            // tag, so only that one character is copied, and the scan then finds <b> by itself.
            var end = source[i] == '<' ? source.IndexOf('>', i) : -1;
            if (end > 0)
            {
                var tag = source.AsSpan(i + 1, end - i - 1);
                // After noparse, everything but /noparse is text, even another noparse.
                var isTag = literal ? tag is "/noparse" : tag is "noparse" || Apply(tag, fontSize);
                if (isTag)
                {
                    literal = tag is "noparse";
                    i = end + 1;
                    continue;
                }
            }
            plain.Append(source[i++]);
        }
    }

    /// <summary>
    /// False means that this is no tag; nothing has been changed then, and Read copies it as text.
    /// </summary>
    private bool Apply(ReadOnlySpan<char> tag, float fontSize)
    {
        if (tag.StartsWith('/'))
            return Close(tag[1..].ToString());
        if (tag is "br")
        {
            plain.Append('\n');
            return true;
        }
        var split = tag.IndexOf('=');
        var name = (split < 0 ? tag : tag[..split]).Trim().ToString();
        var value = split < 0 ? "" : tag[(split + 1)..].Trim().Trim('"').ToString();
        // The name here includes the space, as in <sprite name="coin">. The sprite gets a span of
        // one character and is not put on the open list, for it needs no closing tag.
        if (name == "sprite name")
        {
            var before = style;
            Restyle(style with { Sprite = value });
            plain.Append(SpriteCharacter);
            Restyle(before);
            return true;
        }
        if (Styled(name, value, fontSize) is not { } styled)
            return false;
        open.Add((name, style));
        Restyle(styled);
        return true;
    }

    /// <summary>
    /// Gives the new style without applying it, or null for an unknown name or unreadable value.
    /// Sizes go by the label's font size, not the enclosing tag's: at 40, "+4" gives 44 even inside
    /// another size tag.
    /// </summary>
    private TextStyle? Styled(string name, string value, float fontSize) => (name, value) switch
    {
        ("b", "") => style with { Bold = true },
        ("s", "") => style with { Strike = true },
        ("size", _) when TryLength(value, out var size) => style with { Size = SizeOf(value, size, fontSize) },
        ("color", _) when TryColor(value, out var color) => style with { Color = color },
        ("mark", _) when TryColor(value, out var color) => style with { Mark = color },
        ("link", _) => style with { Link = value },
        ("indent", _) when TryLength(value, out var indent) => style with { Indent = indent },
        ("margin", _) when TryLength(value, out var margin) => style with { Margin = margin },
        _ => null,
    };

    /// <summary>"+4" and "-4" change the label's size, "150%" and "2em" multiply it.</summary>
    private static float SizeOf(string value, TextLength size, float fontSize) =>
        MathF.Max(1, value[0] is '+' or '-' ? fontSize + size.Amount : size.In(fontSize, fontSize));

    /// <summary>Ends the innermost open tag of that name and leaves the effects of those inside it alone.</summary>
    private bool Close(string name)
    {
        // Tags may overlap: in "<b>x<s>y</b>z</s>", y is bold and struck, and z only struck. A
        // known closing tag that has no partner is swallowed, an unknown one stays as text.
        var place = open.FindLastIndex(tag => tag.Tag == name);
        if (place < 0)
            return name is "b" or "s" or "size" or "color" or "mark" or "link" or "indent" or "margin" or "noparse";
        var before = open[place].Before;
        open.RemoveAt(place);
        for (var i = place; i < open.Count; i++)
            open[i] = (open[i].Tag, Restored(open[i].Before, name, before));
        Restyle(Restored(style, name, before));
        return true;
    }

    /// <summary>
    /// Takes back the one property that the tag sets and keeps the rest. A new tag needs a case
    /// here as well as in Styled, or closing it would leave its effect on; the list of names in
    /// Close decides about its unpaired closing tags.
    /// </summary>
    private static TextStyle Restored(TextStyle style, string tag, TextStyle before) => tag switch
    {
        "b" => style with { Bold = before.Bold },
        "s" => style with { Strike = before.Strike },
        "size" => style with { Size = before.Size },
        "color" => style with { Color = before.Color },
        "mark" => style with { Mark = before.Mark },
        "link" => style with { Link = before.Link },
        "indent" => style with { Indent = before.Indent },
        "margin" => style with { Margin = before.Margin },
        _ => style,
    };

    private void Restyle(TextStyle next)
    {
        EndSpan();
        style = next;
    }

    private void EndSpan()
    {
        // A pair such as <b></b> with nothing inside leaves no span, though it still splits the
        // text around it into two spans of equal style.
        if (plain.Length > spanStart)
            spans.Add(new StyledSpan(spanStart, plain.Length, style));
        spanStart = plain.Length;
    }

    private static bool TryLength(string text, out TextLength length)
    {
        var unit = text.EndsWith('%') ? TextUnit.Percent : text.EndsWith("em") ? TextUnit.Em : TextUnit.Units;
        // Takes off any of these three characters at the end, so "150%" leaves 150 and "2em"
        // leaves 2. An empty value fails to parse, which is why SizeOf may read the first
        // character.
        var digits = text.AsSpan().TrimEnd("%em");
        // The invariant culture keeps the point as decimal sign in every language. "NaN" and
        // "Infinity" would parse, so they are refused here.
        var valid = float.TryParse(digits, NumberStyles.Float, CultureInfo.InvariantCulture, out var amount) && float.IsFinite(amount);
        length = new TextLength(amount, unit);
        return valid;
    }

    private static bool TryColor(string text, out Color color)
    {
        if (text.StartsWith('#'))
            return Color.TryFromHex(text, out color);
        // Names must match exactly, in lower case.
        var hex = text switch
        {
            "white" => "ffffff",
            "black" => "000000",
            "red" => "ff0000",
            "green" => "008000",
            "blue" => "0000ff",
            "yellow" => "ffeb04",
            "orange" => "ff8000",
            "purple" => "a020f0",
            "grey" or "gray" => "808080",
            _ => "",
        };
        return Color.TryFromHex(hex, out color);
    }
}
