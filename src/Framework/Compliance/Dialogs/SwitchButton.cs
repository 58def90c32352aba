/*
 * Keeps an on-off state and mirrors it in the handle's place and the two backgrounds. Clicks, code
 * and the initial setting all go through IsChecked, which raises onToggle on a real change.
 */
namespace Quorvel.Framework;

/// <summary>A switch whose handle jumps and whose ground changes. It goes with the button of the same object.</summary>
public sealed class SwitchButton : Behaviour
{
    private const float CheckedX = 46;
    private const float UncheckedX = -2;

    private bool checkedStatus;

    public SceneObject backgroundOff = null!;
    public SceneObject backgroundOn = null!;
    public SceneObject handle = null!;
    public bool InitiallyChecked;

    public event Action<bool>? onToggle;

    public bool IsChecked
    {
        get => checkedStatus;
        set
        {
            // Setting the present value again moves nothing and raises no event.
            if (checkedStatus == value)
                return;
            checkedStatus = value;
            handle.Rect.AnchoredPosition = new Vector2(value ? CheckedX : UncheckedX, handle.Rect.AnchoredPosition.y);
            backgroundOff.SetActive(!value);
            backgroundOn.SetActive(value);
            onToggle?.Invoke(value);
        }
    }

    protected override void OnAwake()
    {
        // The or keeps a true that was set before waking, even if InitiallyChecked is false.
        IsChecked |= InitiallyChecked;
        SceneObject.Need<Button>().Clicked += () => IsChecked = !IsChecked;
    }
}
