using System.Globalization;

namespace Quorvel.Pinegrove;

/// <summary>
/// Where things fly that wait for room on the board. While a shop is open, the button that keeps them is away, and its picture stands
/// there until they have arrived.
/// </summary>
public sealed class GiftBox : Behaviour
{
    public const string Id = "incomingItem";

    /// <summary>Seconds that the picture waits for something, and stays after it.</summary>
    private const float Patience = 5, Stay = 1.2f;

    private const float PopTime = 0.2f;

    private CampPanel panel = null!;
    private SceneObject picture = null!;
    private Badge waiting;
    private double end;

    /// <param name="layer">In front of the popups, and as large as the panels.</param>
    public static GiftBox Build(SceneObject layer, CampPanel panel)
    {
        var owner = Kit.Box(layer, "GiftBox");
        var picture = Kit.RoundIcon(owner, "icon-incoming", panel.incomingItemsButton.SceneObject.Rect.SizeDelta.x).Frame.SceneObject;
        var waiting = Kit.Badge(picture);
        picture.SetActive(false);
        return owner.Add<GiftBox>(box => (box.panel, box.picture, box.waiting) = (panel, picture, waiting));
    }

    /// <summary>Lets an object fly there.</summary>
    /// <param name="start">A point of the screen; without it the object comes from the player's finger.</param>
    public void Receive(string id, Vector2? start = null)
    {
        end = Time.UnscaledNow + Patience;
        if (!panel.SceneObject.ActiveInHierarchy && !picture.ActiveSelf)
        {
            waiting.Object.SetActive(false);
            picture.SetActive(true);
            SwellFrom(0);
        }
        FloatingImageManager.Instance?.Fly(
            "camp_object", Id, start ?? Input.Pointer, 1, scaleDown: true, metadata: id,
            onComplete: _ => CountIn(), movement: new ObjectCollectFloatingImageMovement());
    }

    protected override void OnFrame()
    {
        var button = panel.incomingItemsButton.SceneObject.Rect;
        if (Rect.AnchoredPosition != button.AnchoredPosition || Rect.AnchorMin != button.AnchorMin)
            (Rect.AnchorMin, Rect.AnchorMax, Rect.AnchoredPosition) = (button.AnchorMin, button.AnchorMax, button.AnchoredPosition);
        if (picture.ActiveSelf && (Time.UnscaledNow >= end || panel.SceneObject.ActiveInHierarchy))
            picture.SetActive(false);
    }

    private void CountIn()
    {
        end = Time.UnscaledNow + Stay;
        waiting.Object.SetActive(true);
        waiting.Label.Text = CampPanel.Incoming.Count.ToString(CultureInfo.InvariantCulture);
        SwellFrom(1.2f);
    }

    private void SwellFrom(float size)
    {
        Tween.CancelAll(picture);
        picture.Transform.LocalScale = Vector3.One * size;
        Tween.Scale(picture, 1, PopTime).Ease(Easing.Functions.BackEaseOut);
    }
}
