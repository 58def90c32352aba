namespace Quorvel.Pinegrove;

/// <summary>An answer of the board, on a plate that makes it easy to read over any picture. It stays where it appears.</summary>
public sealed class AnswerText : BaseFloatingText
{
    public const string Path = "FloatingTexts/Answer";

    private const float Height = 84;
    private const float Margin = 36;

    public override float Width => Rect.SizeDelta.x;

    public static void Build(SceneObject root)
    {
        root.Rect.Pivot = new Vector2(0.5f, -0.5f);
        root.Add<CanvasGroup>();
        var plate = Kit.Framed(root, Frame.Pill, default);
        plate.RaycastTarget = false;
        plate.Rect.Stretch();
        var text = Kit.Text(root, TextLook.Outlined(35));
        text.Rect.Stretch(bottom: 6);
        root.Add<AnswerText>(answer =>
        {
            answer.text = text;
            answer.scaleFactor = 1.04f;
            answer.translation = 10;
        });
    }

    public override void Set(FloatingTextManager.FloatingTextData data, Action complete)
    {
        // Only the last question counts.
        foreach (var earlier in SceneObject.Parent!.GetAllInChildren<AnswerText>().Where(answer => answer != this))
            Tween.CancelAll(earlier.SceneObject, complete: true);
        text.Text = data.text;
        Rect.SizeDelta = new Vector2(text.PreferredSize.x + 2 * Margin, Height);
        base.Set(data, complete);
        SceneObject.SetActive(true);
    }
}
