namespace Quorvel.Pinegrove;

/// <summary>
/// How far the close button of a window reaches behind the frame: to the edges of the screen. Many press there when they are done. In the
/// first second, and as long as they tap on from before, they would close the window unread.
/// </summary>
public sealed class BesideWindow : Behaviour, IPointerClick
{
    private const float ReadingTime = 1;

    public Button cross = null!;
    private double shownSince;

    public override void Build()
    {
        SceneObject.SetAsFirstSibling();
        Rect.Stretch();
        SceneObject.Add<Image>(image => (image.Color, image.RaycastFilter) = (Color.Clear, _ => cross.IsActive));
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (Time.UnscaledNow >= shownSince + ReadingTime && Input.TapsSince >= shownSince)
            cross.Click();
    }

    protected override void OnEnabled() => shownSince = Time.UnscaledNow;
}
