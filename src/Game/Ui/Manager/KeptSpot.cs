namespace Quorvel.Pinegrove;

/// <summary>
/// Lies where something goes under a hand that taps: until a second after it has gone, its taps there still mean it. All others reach at once what
/// lies behind, and so does whoever pulls at something there.
/// </summary>
public sealed class KeptSpot : Behaviour, IDrag
{
    /// <summary>A finger's breadth to each side.</summary>
    private const float Size = 200;

    private double hand;
    private double end;
    private Image image = null!;

    public override void Build()
    {
        Rect.SizeDelta = new Vector2(Size, Size);
        image = SceneObject.Add<Image>(static image => (image.Color, image.RaycastFilter) = (Color.Clear, static point => point.Length() <= Size / 2));
        SceneObject.SetActive(false);
    }

    public void Keep()
    {
        if (!Input.IsTapping)
            return;
        (hand, end) = (Input.TapsSince, Time.Seen + Motion.WayOut + ButtonRest.Next);
        Rect.CenterAt(new Vector2(0.5f, 0.5f), SceneObject.Parent!.Rect.ScreenToLocal(Input.LastPress));
        SceneObject.SetActive(true);
    }

    public void OnDragStarted(PointerEvent pointer)
    {
        image.RaycastTarget = false;
        if (ScreenRay.First(pointer.PressPosition) is not { } front || front.SceneObject.GetInParents<IDrag>() != null)
            Input.PressAgain(pointer.Finger);
    }

    public void OnDrag(PointerEvent pointer) { }

    protected override void OnFrame()
    {
        image.RaycastTarget |= Input.Fingers.Count == 0;
        if (UIManager.Instance is { IsBoardInSight: false, HasActivePopup: false }) // a gift flies for a while before it has gone
            end = Time.Seen + ButtonRest.Next;
        if (hand != Input.TapsSince || Time.Seen >= end && Input.Fingers.Count == 0)
            SceneObject.SetActive(false);
    }
}
