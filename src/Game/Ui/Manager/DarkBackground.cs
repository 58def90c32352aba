namespace Quorvel.Pinegrove;

/// <summary>Darkens what lies behind a popup and keeps touches from it. It goes with the last popup.</summary>
public sealed class DarkBackground : Behaviour
{
    public const float FadeTime = 0.18f;

    private CanvasGroup group = null!;

    /// <summary>The popup in front of the darkness.</summary>
    private CanvasGroup? lit;

    public static DarkBackground Build(SceneObject parent)
    {
        var curtain = Kit.Curtain(parent).SceneObject;
        curtain.SetActive(false);
        var group = curtain.Add<CanvasGroup>(static group => group.Alpha = 0);
        return curtain.Add<DarkBackground>(background => background.group = group);
    }

    public void ShowBehind(SceneObject popup)
    {
        lit = popup.Need<CanvasGroup>();
        SceneObject.SetParent(popup.Parent);
        SceneObject.SetAsFirstSibling();
        SceneObject.SiblingIndex = popup.SiblingIndex - 1;
        SceneObject.SetActive(true);
    }

    public void Hide()
    {
        group.Alpha = 0;
        SceneObject.SetActive(false);
    }

    protected override void OnLateFrame() => group.Alpha = UIManager.Instance!.HasActivePopup
        ? MathF.Min(1, group.Alpha + Time.UnscaledDeltaTime / FadeTime) : MathF.Min(group.Alpha, lit!.Alpha);
}
