namespace Quorvel.Pinegrove;

/// <summary>Darkens what lies behind a popup and keeps touches from it, until the last popup begins to go.</summary>
public sealed class DarkBackground : Behaviour
{
    private const float FadeTime = 0.18f;

    private CanvasGroup group = null!;
    private bool isLeaving;

    public static DarkBackground Build(SceneObject parent)
    {
        var curtain = Kit.Curtain(parent).SceneObject;
        curtain.SetActive(false);
        return curtain.Add<DarkBackground>();
    }

    public override void Build() => group = SceneObject.Add<CanvasGroup>(static group => group.Alpha = 0);

    public void ShowBehind(SceneObject popup)
    {
        isLeaving = false;
        group.BlocksRaycasts = true;
        UIManager.Instance?.keptSpot.SceneObject.SetActive(false); // what has come looks after itself
        SceneObject.SetParent(popup.Parent);
        SceneObject.SetAsFirstSibling();
        SceneObject.SiblingIndex = popup.SiblingIndex - 1;
        SceneObject.SetActive(true);
    }

    /// <summary>The last popup is on its way out.</summary>
    public void Fade()
    {
        if (isLeaving)
            return;
        isLeaving = true;
        group.BlocksRaycasts = false;
        UIManager.Instance?.keptSpot.Keep();
    }

    public void Hide()
    {
        group.Alpha = 0;
        SceneObject.SetActive(false);
    }

    protected override void OnLateFrame() => group.Alpha += Time.UnscaledDeltaTime / (isLeaving ? -Motion.WayOut : FadeTime);
}
