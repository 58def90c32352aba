namespace Quorvel.Pinegrove;

/// <summary>An element that notices the icons arriving at its target.</summary>
public abstract class FloatingImageListener : Behaviour
{
    public string? targetId;

    /// <summary>Listens to another target from now on. Nothing uses it yet.</summary>
    public void ChangeTargetId(string? newTargetId)
    {
        FloatingImageManager.Instance?.RemoveTargetListener(targetId, OnReached);
        targetId = newTargetId;
        FloatingImageManager.Instance?.AddTargetListener(targetId, OnReached);
    }

    protected abstract void OnReached();

    protected override void OnEnabled() => FloatingImageManager.Instance?.AddTargetListener(targetId, OnReached);

    protected override void OnDisabled() => FloatingImageManager.Instance?.RemoveTargetListener(targetId, OnReached);
}

/// <summary>Swells and settles when an icon arrives.</summary>
public sealed class FloatingImageReachScaler : FloatingImageListener
{
    public Vector3 maxScale = new(1.2f, 1.2f, 1);

    /// <summary>Seconds of one pulse.</summary>
    public float animationTime = 0.3f;

    private float currentTime;
    private Vector3 startScale;
    private bool isAnimating;

    protected override void OnAwake() => startScale = Transform.LocalScale;

    protected override void OnReached()
    {
        if (isAnimating)
            return;
        isAnimating = true;
        currentTime = 0;
    }

    protected override void OnFrame()
    {
        if (!isAnimating)
            return;
        currentTime += Time.DeltaTime;
        var progress = currentTime / animationTime;
        isAnimating = progress < 1;
        var swelling = !isAnimating ? 0 : progress <= 0.5f ? 2 * progress : 2 - 2 * progress;
        Transform.LocalScale = startScale + (maxScale - startScale) * swelling;
    }
}

/// <summary>Tells others when an icon arrives. Nothing shows it yet.</summary>
public sealed class OnFloatingImageReached : FloatingImageListener
{
    public Action? onReached;

    protected override void OnReached() => onReached?.Invoke();
}
