namespace Quorvel.Pinegrove;

/// <summary>Size and colours of a text. White texts with an outline stand on pictures and buttons, plain ones on parchment.</summary>
public sealed record TextLook(float Size, Color Color, Color? Outline = null)
{
    private const float OutlineWidth = 0.2f;

    /// <summary>The outline is drawn a second time a little lower, which gives the letters weight.</summary>
    private const float Drop = 0.05f;

    public static readonly TextLook PopupTitle = Outlined(62);
    public static readonly TextLook Price = Outlined(46);
    public static readonly TextLook ButtonText = Outlined(42);
    public static readonly TextLook Number = Outlined(36);
    public static readonly TextLook SmallNumber = Outlined(30);
    public static readonly TextLook RestingButtonText = new(42, Palette.PaleText, Palette.GreyInk);

    /// <summary>Says what a tap anywhere does.</summary>
    public static readonly TextLook Prompt = Outlined(40) with { Color = Palette.PaleText };
    public static readonly TextLook Name = new(46, Palette.Title);
    public static readonly TextLook SmallName = new(40, Palette.Title);
    public static readonly TextLook Body = new(32, Palette.Body);
    public static readonly TextLook Note = new(28, Palette.Body);

    public static TextLook Outlined(float size) => new(size, Color.White, Palette.Ink);

    public void ApplyTo(Label label)
    {
        label.FontSize = Size;
        label.Color = Color;
        label.Outline = Outline is { } line ? new TextOutline(line, OutlineWidth) : null;
        label.Shadow = Outline is { } drop ? new TextShadow(drop, new Vector2(0, -Drop)) : null;
    }
}
