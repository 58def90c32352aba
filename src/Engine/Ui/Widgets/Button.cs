namespace Hollowmarch.Engine;

/// <summary>Something to press. The pointer events of its object reach other behaviours also while it rests.</summary>
public class Button : Selectable, IPointerDown, IPointerUp, IPointerClick
{
    public event Action? Clicked;

    public event Action? Pressed;

    public event Action? Released;

    /// <summary>A finger holds the button down.</summary>
    public bool IsPressed { get; private set; }

    public virtual void OnPointerDown(PointerEvent pointer) { IsPressed = true; Pressed?.Invoke(); }

    public virtual void OnPointerUp(PointerEvent pointer) { IsPressed = false; Released?.Invoke(); }

    public virtual void OnPointerClick(PointerEvent pointer) => Click();

    /// <summary>Does what a click does; nothing while the button rests.</summary>
    public void Click()
    {
        if (IsInteractable)
            Clicked?.Invoke();
    }
}
