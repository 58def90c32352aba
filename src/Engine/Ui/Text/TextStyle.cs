namespace Hollowmarch.Engine;

/// <summary>How a stretch of a text looks, as far as it differs from its label.</summary>
internal sealed record TextStyle
{
    public static readonly TextStyle Plain = new();

    public float? Size { get; init; }

    public Color? Color { get; init; }

    public bool Bold { get; init; }

    public bool Strike { get; init; }

    /// <summary>Colour of the marker pen behind the letters.</summary>
    public Color? Mark { get; init; }

    public string? Link { get; init; }

    /// <summary>Name of the picture that stands in place of one character.</summary>
    public string? Sprite { get; init; }

    /// <summary>Free space left of the lines.</summary>
    public TextLength Indent { get; init; }

    /// <summary>Free space on both sides of the lines.</summary>
    public TextLength Margin { get; init; }
}

internal enum TextUnit { Units, Em, Percent }

/// <summary>A length as written in a tag: "20", "5em" or "15%".</summary>
internal readonly record struct TextLength(float Amount, TextUnit Unit)
{
    public float In(float fontSize, float width) => Unit switch
    {
        TextUnit.Em => Amount * fontSize,
        TextUnit.Percent => float.IsFinite(width) ? Amount / 100 * width : 0,
        _ => Amount,
    };
}
