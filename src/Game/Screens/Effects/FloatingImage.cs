namespace Quorvel.Pinegrove;

/// One icon in flight.
public sealed class FloatingImage
{
    /// Kind of the icon.
    public string id = "";
    public RectTransform transform = null!;

    /// End, control point and start on the canvas. The flight takes as long as this way is long.
    public Vector2[] points = [];

    /// Seconds flown.
    public float currentDuration;

    /// Seconds of the whole flight.
    public float duration;

    /// Whose listeners hear of the arrival.
    public string? targetId;
    public bool scaleDown;
    public Action<FloatingImage>? onComplete;
    public IFloatingImageMovement movement = null!;
}

/// An element of the screen that icons fly to.
public sealed record FloatingImageTarget(string id, RectTransform transform);

/// A kind of icon, and the icons of it that rest.
public sealed record FloatingImageObject(string id, Template prefab)
{
    public List<RectTransform> pool { get; } = [];
}
