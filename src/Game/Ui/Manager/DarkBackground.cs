namespace Quorvel.Pinegrove;

/// <summary>Darkens what lies behind a popup and keeps touches from it.</summary>
public sealed class DarkBackground : Behaviour, IPointerClick
{
    private const float FadeTime = 0.15f;

    private CanvasGroup group = null!;
    private Tween? fade;

    /// <summary>The player touched beside the popup.</summary>
    public event Action? Clicked;

    public static DarkBackground Build(SceneObject parent)
    {
        var curtain = Kit.Curtain(parent).SceneObject;
        curtain.SetActive(false);
        var group = curtain.Add<CanvasGroup>(static group => group.Alpha = 0);
        return curtain.Add<DarkBackground>(background => background.group = group);
    }

    public void ShowBehind(SceneObject popup)
    {
        SceneObject.SetParent(popup.Parent);
        SceneObject.SetAsFirstSibling();
        SceneObject.SiblingIndex = popup.SiblingIndex - 1;
        SceneObject.SetActive(true);
        group.BlocksRaycasts = true;
        Fade(1);
    }

    public void OnPointerClick(PointerEvent pointer) => Clicked?.Invoke();

    /// <summary>The player may go on at once, before the light comes back.</summary>
    public void LetThrough() => group.BlocksRaycasts = false;

    public void Hide()
    {
        if (!SceneObject.ActiveSelf)
            return;
        LetThrough();
        Fade(0).OnComplete(() => SceneObject.SetActive(false));
    }

    private Tween Fade(float alpha)
    {
        fade?.Cancel();
        return fade = Tween.Alpha(group, alpha, FadeTime).Unscaled();
    }
}
