namespace Quorvel.Pinegrove;

/// <summary>A coloured button, its face, and the text on it.</summary>
public readonly record struct TextButton(Button Button, Image Image, Label Label)
{
    public void Deconstruct(out Button button, out Label label) => (button, label) = (Button, Label);

    /// <summary>Lets the button be pressed, or shows it at rest.</summary>
    public void SetInteractable(bool isInteractable, ButtonColor color)
    {
        Button.Interactable = isInteractable;
        Kit.FrameOf(isInteractable ? color : ButtonColor.Grey).ApplyTo(Image);
        (isInteractable ? TextLook.ButtonText : TextLook.RestingButtonText).ApplyTo(Label);
    }
}

/// <summary>A round button, its face, and the picture on it.</summary>
public readonly record struct IconButton(Button Button, Image Image, Image Icon)
{
    /// <summary>For round buttons: places it by its middle, in another size.</summary>
    public void Place(float size, Vector2 offset)
    {
        Kit.SizeRoundIcon(Image, Icon, size);
        Image.Rect.AnchoredPosition = offset;
    }
}
