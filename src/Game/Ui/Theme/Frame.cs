namespace Quorvel.Pinegrove;

/// <summary>A picture of the screens' atlas that is stretched in nine parts, and how large its fixed edges are shown.</summary>
/// <param name="Corner">The radius of its corners, for what stands beside things of the board: touches then meet only what is drawn.</param>
public sealed record Frame(string Picture, float Scale, float Corner = 0)
{
    /// <summary>What the pictures with round corners leave free at their sides, and below for their shadow.</summary>
    private const float Air = 2, Shadow = 6;

    public static readonly Frame Panel = new("panel", 1.5f);
    public static readonly Frame Card = new("card", 1.3f, Corner: 26);
    public static readonly Frame Slot = new("slot", 1.3f);
    public static readonly Frame Pill = new("pill", 1.2f, Corner: 29);
    public static readonly Frame Track = new("progress-track", 1.45f);
    public static readonly Frame Fill = new("progress-fill", 1.45f);
    public static readonly Frame Shelf = new("shelf", 1.2f);
    public static readonly Frame Rail = new("rail", 1.2f);
    public static readonly Frame Ribbon = new("ribbon", 1.3f);
    public static readonly Frame Speech = new("bubble-speech", 1.3f);
    public static readonly Frame OrangeFill = new("progress-fill-orange", 1.45f);
    public static readonly Frame TextBox = new("text-box", 1.4f);
    public static readonly Frame NamePlate = new("name-plate", 1.2f);
    public static readonly Frame BoardWell = new("board-well", 1.3f);
    public static readonly Frame OrderNote = new("order-note", 1.3f);
    public static readonly Frame ReadyOrderNote = new("order-note-ready", 1.3f);
    public static readonly Frame GreenButton = new("button-green", 1.4f);
    public static readonly Frame OrangeButton = new("button-orange", 1.4f);
    public static readonly Frame BlueButton = new("button-blue", 1.4f);
    public static readonly Frame GreyButton = new("button-grey", 1.4f);
    public static readonly Frame DarkSheet = new("sheet-dark", 1.2f);
    public static readonly Frame DarkButton = new("button-dark", 1);
    public static readonly Frame DarkField = new("field-dark", 1);

    public void ApplyTo(Image image)
    {
        image.Sprite = Kit.UiSprite(Picture);
        image.Kind = ImageKind.Sliced;
        image.BorderScale = Scale;
        image.RaycastFilter = Corner == 0 ? null : point => IsDrawnAt(point, image.Rect.Rect);
    }

    private bool IsDrawnAt(Vector2 point, Rect area)
    {
        var drawn = Rect.FromMinMax(area.Min + new Vector2(Air, Shadow) * Scale, area.Max - new Vector2(Air, Air) * Scale);
        var radius = MathF.Min(Corner * Scale, MathF.Min(drawn.Width, drawn.Height) / 2);
        var core = drawn.Grow(-radius);
        return Vector2.Distance(point, Vector2.Max(core.Min, Vector2.Min(core.Max, point))) <= radius;
    }
}
