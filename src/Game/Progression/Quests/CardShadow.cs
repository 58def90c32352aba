namespace Quorvel.Pinegrove;

/// <summary>Stays unseen for a moment where a card has left, so that a finger which taps on does not reach the board behind it.</summary>
public sealed class CardShadow : Behaviour
{
    /// <summary>The button hangs over the lower edge of its card.</summary>
    private const float Overhang = 44;

    private double end;

    public static void LeaveBehind(UITaskEntry card)
    {
        var shadow = Kit.Box(card.SceneObject.Parent!, "Shadow");
        // Other cards can be used meanwhile.
        shadow.SetAsFirstSibling();
        shadow.Rect.PlaceAt(new Vector2(0, 1), card.Rect.Size + new Vector2(0, Overhang), card.Rect.AnchoredPosition);
        shadow.Transform.LocalScale = card.Transform.LocalScale;
        shadow.Add<Image>(static image => image.Color = Color.Clear);
        shadow.Add<CardShadow>(static shadow => shadow.end = Time.Now + UITaskEntry.NextButtonTime);
    }

    protected override void OnFrame()
    {
        if (Time.Now >= end)
            SceneObject.Destroy();
    }
}
