namespace Quorvel.Pinegrove;

/// <summary>One step of the vault, below its bar.</summary>
public sealed class UIGoldVaultCheckpoint : Behaviour
{
    public Label text = null!;
    public CanvasGroup canvasGroup = null!;
    public float lockedAlpha = 0.4f;

    public override void Build()
    {
        Rect.CenterAt(new Vector2(0, 0.5f));
        var post = Kit.Box(SceneObject, "Post", new Vector2(6, 22));
        post.Rect.AnchoredPosition = new Vector2(0, 18);
        post.Add<RoundedBox>(static box => (box.Color, box.Radius) = (Palette.Ink, 3));
        text = Kit.TextAt(SceneObject, new TextLook(36, Palette.Title), new Vector2(-6, -25), new Vector2(190, 50));
        canvasGroup = SceneObject.Add<CanvasGroup>();
    }

    public void Set(Vector2 position, bool isUnlocked, int amount)
    {
        Rect.AnchoredPosition = position;
        canvasGroup.Alpha = isUnlocked ? 1 : lockedAlpha;
        text.Text = amount.ToString(System.Globalization.CultureInfo.InvariantCulture);
    }
}
