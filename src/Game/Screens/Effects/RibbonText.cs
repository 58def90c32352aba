namespace Quorvel.Pinegrove;

/// <summary>A floating text on a ribbon, which is as wide as its words.</summary>
public sealed class RibbonText : BaseFloatingText
{
    private const float Size = 0.5f;

    /// <summary>The ends of the ribbon beside the words.</summary>
    private const float Ends = 105;

    protected override Vector2 Extent => Rect.SizeDelta;

    public override void Set(FloatingTextManager.FloatingTextData data, Action complete)
    {
        scaleFactor = Size * WideWindowScale.OfPanels;
        (text.Text, text.FontSize) = (data.text, data.size);
        Rect.SizeDelta = Rect.SizeDelta with { x = text.PreferredSize.x + 2 * Ends };
        base.Set(data, complete);
        SceneObject.SetActive(true);
    }
}
