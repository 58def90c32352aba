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

    /// <summary>A switch between on and off, with a knob that slides.</summary>
    public static OnOffButton In(SceneObject parent)
    {
        const float height = 88;
        var ground = Kit.Icon(parent, "toggle-off", height);
        ground.Rect.SizeDelta = new Vector2(height * 1.8f, height);
        ground.RaycastTarget = true;
        var light = Kit.Icon(ground.SceneObject, "toggle-on", height);
        light.Rect.Stretch();
        Kit.Pressable(ground.SceneObject);
        return ground.SceneObject.Add<OnOffButton>(button =>
        {
            // The knob's place counts from where it stands when switched off.
            var room = Kit.Box(ground.SceneObject, "Room", new Vector2(height * 0.8f, height));
            room.Rect.CenterAt(new Vector2(0, 0.5f), new Vector2(height * 0.5f, 0));
            button.onOffImage = Kit.Icon(room, "toggle-knob-off", height);
            button.onOffImage.Rect.SizeDelta = room.Rect.SizeDelta;
            button.light = light;
            button.onSprite = Kit.UiSprite("toggle-knob-on");
            button.offSprite = Kit.UiSprite("toggle-knob-off");
        });
    }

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
