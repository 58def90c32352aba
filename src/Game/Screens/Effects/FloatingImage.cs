namespace Quorvel.Pinegrove;

/// <summary>One icon in flight.</summary>
public sealed class FloatingImage
{
    /// <summary>Kind of the icon.</summary>
    public string id = "";
    public RectTransform transform = null!;

    /// <summary>End, control point and start on the canvas. The flight takes as long as this way is long.</summary>
    public Vector2[] points = [];

    /// <summary>Seconds flown.</summary>
    public float currentDuration;

    /// <summary>Seconds of the whole flight.</summary>
    public float duration;

    /// <summary>Whose listeners hear of the arrival.</summary>
    public string? targetId;
    public bool scaleDown;

    /// <summary>What it stands for has been taken back, like the price of an undone sale.</summary>
    public bool isRecalled;
    public Action<FloatingImage>? onComplete;
    public IFloatingImageMovement movement = null!;
}

/// <summary>An element of the screen that icons fly to.</summary>
public sealed record FloatingImageTarget(string id, RectTransform transform);

/// <summary>A kind of icon, and the icons of it that rest.</summary>
public sealed record FloatingImageObject(string id, Template prefab)
{
    public List<RectTransform> pool { get; } = [];
}
