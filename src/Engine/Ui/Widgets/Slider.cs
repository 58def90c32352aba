namespace Hollowmarch.Engine;

/// <summary>
/// A bar that shows a value from 0 to 1. Fingers move it only when it is interactable, which it is not by itself:
/// most bars only show progress.
/// </summary>
public sealed class Slider : Selectable, IPointerDown, IDrag
{
    public Slider() => Interactable = false;

    public event Action<float>? Changed;

    public float Value
    {
        get;
        set
        {
            value = float.IsNaN(value) ? 0 : Math.Clamp(value, 0f, 1f);
            if (field == value)
                return;
            field = value;
            Show();
            Changed?.Invoke(value);
        }
    }

    /// <summary>Grows with the value from the left of its parent. A filled image is filled instead.</summary>
    public RectTransform? Fill { get; set { field = value; Show(); } }

    /// <summary>The fill is never narrower than this while the value is above 0, so that its round ends stay round.</summary>
    public float SmallestFill { get; set { field = value; Show(); } }

    /// <summary>Moves with the value along its parent.</summary>
    public RectTransform? Handle { get; set { field = value; Show(); } }

    public void OnPointerDown(PointerEvent pointer) => Follow(pointer);

    public void OnDrag(PointerEvent pointer) => Follow(pointer);

    private void Follow(PointerEvent pointer)
    {
        if (!IsInteractable)
            return;
        var track = (Handle ?? Fill)?.Parent as RectTransform ?? Rect;
        var area = track.Rect;
        Value = (track.ScreenToLocal(pointer.Position).x - area.X) / MathF.Max(1, area.Width);
    }

    private void Show()
    {
        if (Handle != null)
        {
            Handle.AnchorMin = new Vector2(Value, Handle.AnchorMin.y);
            Handle.AnchorMax = new Vector2(Value, Handle.AnchorMax.y);
        }
        if (Fill == null)
            return;
        if (Fill.Graphic is Image { Kind: ImageKind.Filled } image)
        {
            image.FillAmount = Value;
            return;
        }
        Fill.AnchorMin = new Vector2(0, Fill.AnchorMin.y);
        Fill.AnchorMax = new Vector2(Value, Fill.AnchorMax.y);
        // The smallest width takes part of the room, and the value shares out the rest.
        Fill.OffsetMin = new Vector2(0, Fill.OffsetMin.y);
        Fill.OffsetMax = new Vector2(Value > 0 ? SmallestFill * (1 - Value) : 0, Fill.OffsetMax.y);
    }
}
