namespace Hollowmarch.Engine;

/// <summary>A switch that a click turns; <see cref="Mark"/> is shown while it is on.</summary>
public sealed class Toggle : Selectable, IPointerClick
{
    /// <summary>Raised with the new state.</summary>
    public event Action<bool>? Changed;

    public bool IsOn
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Mark?.SetActive(value);
            Changed?.Invoke(value);
        }
    }

    public SceneObject? Mark
    {
        get;
        set
        {
            field = value;
            value?.SetActive(IsOn);
        }
    }

    public void OnPointerClick(PointerEvent pointer) => OnEnter();

    private protected override void OnEnter()
    {
        if (IsInteractable)
            IsOn = !IsOn;
    }
}
