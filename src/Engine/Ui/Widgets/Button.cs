namespace Hollowmarch.Engine;

/// <summary>
/// Something to press. Other behaviours of its object hear the pointer events also while the button is not interactable.
/// </summary>
public class Button : Selectable, IPointerDown, IPointerUp, IPointerClick
{
    private double shownSince;

    /// <summary>Raised by a finger's click, by Enter and by <see cref="Click"/>.</summary>
    public event Action? Clicked;

    /// <summary>However long somebody taps on from before, it is not meant.</summary>
    public bool WantsNewHand { get; set; }

    /// <summary>A finger holds the button down.</summary>
    public bool IsPressed { get; private set; }

    public virtual void OnPointerDown(PointerEvent pointer)
    {
        if (!IsInteractable)
            return;
        IsPressed = true;
        ShowPressed(true);
    }

    public virtual void OnPointerUp(PointerEvent pointer)
    {
        if (!IsPressed)
            return;
        IsPressed = false;
        ShowPressed(false);
    }

    /// <summary>Whoever taps on means what was there when he began: nobody has read yet what his first tap has brought.</summary>
    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (Input.TapsSince >= shownSince || !WantsNewHand && Time.UnscaledNow >= shownSince + Input.DoubleClickTime)
            Click();
    }

    /// <summary>Does what a click does; nothing while the button is not interactable.</summary>
    public void Click()
    {
        if (IsInteractable)
            Clicked?.Invoke();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        shownSince = Time.UnscaledNow;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        IsPressed = false;
    }

    private protected override void OnEnter() => Click();
}
