namespace Quorvel.Pinegrove;

/// <summary>
/// How far the close button of a window reaches behind the frame: to the edges of the screen. Many press there when they are done. In the
/// first moment they would close the window unread.
/// </summary>
public sealed class BesideWindow : Behaviour, IPointerClick
{
    public Button cross = null!;
    private ButtonRest rest = null!;

    public override void Build()
    {
        SceneObject.SetAsFirstSibling();
        Rect.Stretch();
        SceneObject.Add<Image>(image => (image.Color, image.RaycastFilter) = (Color.Clear, _ => cross.IsActive));
        rest = SceneObject.Add<ButtonRest>(static rest => (rest.whenShown, rest.isUnasked, rest.mostPresses) = (ButtonRest.Next, true, 1));
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (!Selectable.CanReach(SceneObject))
            return;
        rest.Count();
        cross.Click();
    }
}
