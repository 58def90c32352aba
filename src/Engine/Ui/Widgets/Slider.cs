namespace Hollowmarch.Engine;

/// <summary>A bar that shows a value from 0 to 1, and takes it from a finger when interactable.</summary>
public sealed class Slider : Selectable
{
    public event Action<float>? Changed;

    public float Value
    {
        get => field;
        set
        {
            value = Math.Clamp(value, 0f, 1f);
            if (field == value)
                return;
            field = value;
            Changed?.Invoke(value);
        }
    }

    /// <summary>Grows with the value inside its parent.</summary>
    public RectTransform? Fill { get; set; }

    /// <summary>Moves with the value inside its parent.</summary>
    public RectTransform? Handle { get; set; }
}
