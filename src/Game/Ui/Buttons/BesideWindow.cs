namespace Quorvel.Pinegrove;

/// <summary>
/// How far the close button of a window reaches behind the frame: to the edges of the screen. Many press there when they are done. In the
/// first moment they would close the window unread. Whoever taps on after he has closed it, and so has brought it back, closes it no more:
/// it would come and go under his hand.
/// </summary>
public sealed class BesideWindow : Behaviour, IPointerClick
{
    public Button cross = null!;
    private double closedAt;

    public override void Build()
    {
        SceneObject.SetAsFirstSibling();
        Rect.Stretch();
        SceneObject.Add<Image>(image => (image.Color, image.RaycastFilter) = (Color.Clear, _ => cross.IsActive));
        SceneObject.Add<ButtonRest>(static rest => (rest.whenShown, rest.isUnasked) = (ButtonRest.Next, true));
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (!Selectable.CanReach(SceneObject) || Input.TapsSince < closedAt)
            return;
        closedAt = Time.UnscaledNow;
        cross.Click();
    }
}
