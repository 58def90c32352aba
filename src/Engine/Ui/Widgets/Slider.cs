namespace Hollowmarch.Engine;

/// <summary>A bar that shows a value from 0 to 1.</summary>
public sealed class Slider : Behaviour
{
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
        }
    }

    /// <summary>Grows with the value from the left of its parent. A filled image is filled instead.</summary>
    public RectTransform? Fill { get; set { field = value; Show(); } }

    /// <summary>The fill is never narrower than this while the value is above 0, so that its round ends stay round.</summary>
    public float SmallestFill { get; set { field = value; Show(); } }

    private void Show()
    {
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
