namespace Quorvel.Pinegrove;

/// <summary>A button that goes on and on while it is held. Nothing shows it yet.</summary>
public sealed class HoldButton : Button
{
    private const float HOLD_TIME = 0.4f;
    private const float INTERVAL_TIME = 0.32f;

    private float timer;

    public event Action? onTrigger;

    public event Action? onComplete;

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        if (!IsPressed)
            return;
        onTrigger?.Invoke();
        timer = 0;
    }

    public override void OnPointerUp(PointerEvent pointer)
    {
        var wasPressed = IsPressed;
        base.OnPointerUp(pointer);
        if (wasPressed)
            onComplete?.Invoke();
    }

    protected override void OnFrame()
    {
        if (!IsPressed || !IsInteractable)
            return;
        timer += Time.DeltaTime;
        if (timer <= HOLD_TIME)
            return;
        onTrigger?.Invoke();
        timer = INTERVAL_TIME;
    }
}
