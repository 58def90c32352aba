namespace Quorvel.Pinegrove;

/// <summary>Lets a layer of a picture lean with the device. The scene is flat, so the layer moves against those behind it.</summary>
public sealed class GyroController : Behaviour
{
    private bool isEnabled;
    private float x;
    private float y;
    private Vector2 rest;

    /// <summary>In degrees; whoever turns further sees no more.</summary>
    public Offset limits = new(-10, 10, 10, -10);

    /// <summary>Canvas units that the layer moves for a degree.</summary>
    public float shift = 3;

    public readonly record struct Offset(int left, int right, int top, int bottom);

    public static bool IsSupported() => App.Gyroscope.IsSupported;

    public void Enable()
    {
        if (isEnabled || !IsSupported())
            return;
        x = 0;
        y = 0;
        rest = Rect.AnchoredPosition;
        isEnabled = App.Gyroscope.IsOn = true;
    }

    public void Disable()
    {
        if (!isEnabled)
            return;
        isEnabled = App.Gyroscope.IsOn = false;
        Rect.AnchoredPosition = rest;
    }

    protected override void OnDisabled() => Disable();

    protected override void OnFrame()
    {
        if (!isEnabled)
            return;
        var rate = App.Gyroscope.RotationRate * Time.UnscaledDeltaTime;
        x += rate.x;
        y += rate.y;
        var (tilt, turn) = (Math.Clamp(x, limits.left, limits.right), Math.Clamp(y, limits.bottom, limits.top));
        Rect.AnchoredPosition = rest + new Vector2(turn, -tilt) * shift;
    }
}
