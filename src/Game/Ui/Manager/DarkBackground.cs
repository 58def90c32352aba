namespace Quorvel.Pinegrove;

/// <summary>Darkens what lies behind a popup and keeps touches from it, until the last popup has gone.</summary>
public sealed class DarkBackground : Behaviour
{
    private const float FadeTime = 0.18f;

    private CanvasGroup group = null!;

    /// <summary>The last popup, on its way out. The darkness fades with it.</summary>
    private CanvasGroup? leaving;

    public static DarkBackground Build(SceneObject parent)
    {
        var curtain = Kit.Curtain(parent).SceneObject;
        curtain.SetActive(false);
        var group = curtain.Add<CanvasGroup>(static group => group.Alpha = 0);
        return curtain.Add<DarkBackground>(background => background.group = group);
    }

    public void ShowBehind(SceneObject popup)
    {
        leaving = null;
        SceneObject.SetParent(popup.Parent);
        SceneObject.SetAsFirstSibling();
        SceneObject.SiblingIndex = popup.SiblingIndex - 1;
        SceneObject.SetActive(true);
    }

    public void FadeWith(SceneObject popup) => leaving = popup.Need<CanvasGroup>();

    public void Hide()
    {
        group.Alpha = 0;
        SceneObject.SetActive(false);
    }

    protected override void OnLateFrame() =>
        group.Alpha = MathF.Min(leaving == null ? 1 : leaving.Alpha, group.Alpha + Time.UnscaledDeltaTime / FadeTime);
}
