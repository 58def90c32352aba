namespace Quorvel.Pinegrove;

/// <summary>A switch whose knob slides between its two ends. It goes with the button of the same object.</summary>
public sealed class OnOffButton : Behaviour
{
    private Routine? cr;

    /// <summary>The knob; switched on it stands one width to the right.</summary>
    public Image onOffImage = null!;
    public Sprite? onSprite;
    public Sprite? offSprite;

    /// <summary>Lies over the ground and shines while the switch is on.</summary>
    public Graphic? light;

    /// <summary>Canvas units a second.</summary>
    public float animationSpeed = 600;

    /// <summary>Only the player's own clicks are told.</summary>
    public event Action<bool>? onChange;

    public bool IsOn { get; private set; }

    public void SetValue(bool isOn)
    {
        IsOn = isOn;
        cr?.Stop();
        onOffImage.Sprite = isOn ? onSprite : offSprite;
        var target = isOn ? onOffImage.Rect.Rect.Width : 0;
        if (SceneObject.ActiveInHierarchy)
            cr = StartRoutine(Slide(target));
        else
            Place(target);
    }

    protected override void OnAwake() => SceneObject.Need<Button>().Clicked += () =>
    {
        SetValue(!IsOn);
        onChange?.Invoke(IsOn);
    };

    /// <summary>A slide that is cut short has arrived.</summary>
    protected override void OnDisabled() => Place(IsOn ? onOffImage.Rect.Rect.Width : 0);

    private IEnumerator<Wait?> Slide(float target)
    {
        while (true)
        {
            var way = target - onOffImage.Rect.AnchoredPosition.x;
            var step = animationSpeed * Time.DeltaTime;
            if (step >= MathF.Abs(way))
                break;
            Place(target - way + (way < 0 ? -step : step));
            yield return null;
        }
        Place(target);
    }

    private void Place(float x)
    {
        onOffImage.Rect.AnchoredPosition = new Vector2(x, onOffImage.Rect.AnchoredPosition.y);
        if (light != null)
            light.Alpha = x / onOffImage.Rect.Rect.Width;
    }
}
