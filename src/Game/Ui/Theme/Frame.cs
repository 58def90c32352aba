namespace Quorvel.Pinegrove;

/// <summary>A picture of the screens' atlas that is stretched in nine parts, and how large its fixed edges are shown.</summary>
public sealed record Frame(string Picture, float Scale)
{
    public static readonly Frame Panel = new("panel", 1.5f);
    public static readonly Frame Card = new("card", 1.3f);
    public static readonly Frame Slot = new("slot", 1.3f);
    public static readonly Frame Pill = new("pill", 1.2f);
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
    }
}
