namespace Quorvel.Pinegrove;

/// <summary>
/// How far the close button of a window reaches behind the frame: to the edges of the screen. Many press there when they are done. In the
/// first second they may still tap on from before, and would close the window unread.
/// </summary>
public sealed class BesideWindow : Behaviour, IPointerClick
{
    private const float ReadingTime = 1;

    /// <summary>Seconds without a press after which nobody taps on any more.</summary>
    private const float Pause = 0.5f;

    public Button cross = null!;
    private double quietUntil;

    public override void Build()
    {
        SceneObject.SetAsFirstSibling();
        Rect.Stretch();
        SceneObject.Add<Image>(image => (image.Color, image.RaycastFilter) = (Color.Clear, _ => cross.IsActive));
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (Time.UnscaledNow >= quietUntil)
            cross.Click();
        else
            quietUntil = Math.Max(quietUntil, Time.UnscaledNow + Pause);
    }

    protected override void OnEnabled() => quietUntil = Time.UnscaledNow + ReadingTime;
}
