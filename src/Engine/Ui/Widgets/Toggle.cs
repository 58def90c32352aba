namespace Hollowmarch.Engine;

/// <summary>A switch that keeps its state; <see cref="Mark"/> is shown while it is on.</summary>
public sealed class Toggle : Selectable
{
    /// <summary>Raised with the new state.</summary>
    public event Action<bool>? Changed;

    public bool IsOn
    {
        get => field;
        set
        {
            if (field == value)
                return;
            field = value;
            Changed?.Invoke(value);
        }
    }

    public SceneObject? Mark { get; set; }
}
