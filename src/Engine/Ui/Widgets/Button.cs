namespace Hollowmarch.Engine;

/// <summary>
/// Something to press. Other behaviours of its object hear the pointer events also while the button is not interactable.
/// </summary>
public class Button : Selectable, IPointerDown, IPointerUp, IPointerClick
{
    /// <summary>The press that is still to be clicked came when the button could take it.</summary>
    private bool isMeant;

    /// <summary>Raised by a finger's click, by Enter and by <see cref="Click"/>.</summary>
    public event Action? Clicked;

    /// <summary>A finger holds the button down.</summary>
    public bool IsPressed { get; private set; }

    public virtual void OnPointerDown(PointerEvent pointer)
    {
        isMeant = IsInteractable;
        if (!isMeant)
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

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (isMeant)
            Click();
    }

    /// <summary>Does what a click does; nothing while the button is not interactable.</summary>
    public void Click()
    {
        if (IsInteractable)
            Clicked?.Invoke();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        IsPressed = isMeant = false; // a list may use it again for something else
    }

    private protected override void OnEnter() => Click();
}
