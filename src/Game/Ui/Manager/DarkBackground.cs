namespace Quorvel.Pinegrove;

/// <summary>Darkens what lies behind a popup and keeps touches from it.</summary>
public sealed class DarkBackground : Behaviour, IPointerClick
{
    public const float FadeTime = 0.18f;

    /// <summary>For so long taps that follow the one that has opened the popup are still meant for what lay there.</summary>
    private const float StreakTime = 0.5f;

    private TapSpot opener;
    private CanvasGroup group = null!;
    private Tween? fade;
    private float goal;

    /// <summary>The popup in front of the darkness.</summary>
    private SceneObject? lit;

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
        if (lit != popup && lit is { ActiveInHierarchy: true })
            StepForward();
        lit = popup;
        SceneObject.SetParent(popup.Parent);
        SceneObject.SetAsFirstSibling();
        SceneObject.SiblingIndex = popup.SiblingIndex - 1;
        if (!SceneObject.ActiveSelf || !group.BlocksRaycasts)
            opener = TapSpot.At(Input.Pointer, StreakTime);
        SceneObject.SetActive(true);
        group.BlocksRaycasts = true;
        Fade(1);
    }

    /// <summary>
    /// Whoever taps on and on is not to close what opened under the finger, before it could be read. Nor is whoever drags the ground.
    /// </summary>
    public void OnPointerClick(PointerEvent pointer)
    {
        if (Vector2.Distance(pointer.Position, pointer.PressPosition) > Pointers.DragDistance)
            return;
        if (opener.Covers(pointer.Position))
            opener = TapSpot.At(opener.Place, StreakTime);
        else
            Clicked?.Invoke();
    }

    /// <summary>The player may go on at once, before the light comes back.</summary>
    public void LetThrough() => group.BlocksRaycasts = false;

    public void Hide()
    {
        if (!SceneObject.ActiveSelf)
            return;
        LetThrough();
        Fade(0).OnComplete(() => SceneObject.SetActive(false));
    }

    /// <summary>What stood in the light until now dims smoothly, and the land behind it stays as dark as it is.</summary>
    private void StepForward()
    {
        var behind = Kit.Curtain(SceneObject.Parent!);
        behind.RaycastTarget = false;
        behind.SceneObject.SiblingIndex = SceneObject.SiblingIndex;
        var light = LightBehind(group.Alpha);
        behind.Alpha = 1 - light;
        Tween.Value(0, 1, FadeTime, darkness => behind.Alpha = MathF.Max(0, 1 - light / LightBehind(darkness)), behind.SceneObject)
            .Unscaled().OnComplete(behind.SceneObject.Destroy);
        fade?.Cancel();
        (fade, group.Alpha) = (null, 0);
    }

    private static float LightBehind(float darkness) => 1 - Palette.Curtain.a * darkness;

    private Tween Fade(float alpha)
    {
        if (fade != null && goal == alpha)
            return fade;
        fade?.Cancel();
        goal = alpha;
        return fade = Tween.Alpha(group, alpha, FadeTime).Unscaled();
    }
}
