namespace Quorvel.Pinegrove;

/// <summary>One reward that springs out of the chest, bobs in its place and flies away.</summary>
public sealed class UIConversationRewardEntry : Behaviour
{
    private Routine? idleAnimation;
    private int index;

    /// <summary>What moves and grows; the entry itself keeps the place in the list.</summary>
    public SceneObject container = null!;
    public ObjectPreview preview = null!;
    public Image image = null!;
    public float moveUpAnimationDuration = 0.5f;
    public float collectAnimationDuration = 0.5f;
    public float idleAnimationSpeed = 1;

    /// <summary>In world units.</summary>
    public float idleAnimationDistance = 1;

    /// <summary>Seconds between one reward and the next.</summary>
    public float delay = 0.05f;

    public override void Build()
    {
        Rect.SizeDelta = new Vector2(204, 204);
        container = Kit.Box(SceneObject, "Container", new Vector2(204, 204));
        Kit.Icon(container, "glow-soft", 300);
        (preview, image) = Kit.RecordPicture(container, 190);
        idleAnimationDistance = 0.08f;
        collectAnimationDuration = 0.4f;
    }

    public void Set(string id, int index)
    {
        this.index = index;
        idleAnimation?.Stop();
        Tween.CancelAll(container);
        container.Transform.LocalScale = Vector3.Zero;
        RecordPicture.Show(id, preview, image);
    }

    public IEnumerator<Wait?> Reveal(Vector3 startPosition)
    {
        idleAnimation?.Stop();
        container.Transform.LocalScale = Vector3.Zero;
        if (index > 0)
            yield return Wait.Seconds(delay * index);
        Tween.Scale(container, 1, moveUpAnimationDuration).Ease(Easing.Functions.QuarticEaseOut);
        yield return StartRoutine(Animate(startPosition, Transform.Position, moveUpAnimationDuration, Easing.Functions.BackEaseOut));
        idleAnimation = StartRoutine(IdleAnimation());
    }

    public IEnumerator<Wait?> Collect(Vector3 targetPosition)
    {
        idleAnimation?.Stop();
        // It sinks into the ground there.
        Tween.Scale(container, 0, collectAnimationDuration).Ease(Easing.Functions.QuarticEaseIn);
        yield return StartRoutine(Animate(Transform.Position, targetPosition, collectAnimationDuration, Easing.Functions.BackEaseIn));
    }

    private IEnumerator<Wait?> Animate(Vector3 startPosition, Vector3 targetPosition, float duration, Easing.Functions function)
    {
        container.Transform.Position = startPosition;
        for (var elapsed = 0f; elapsed < duration; elapsed += Time.DeltaTime)
        {
            container.Transform.Position = Easing.Vector3Tween(startPosition, targetPosition, elapsed, duration, function);
            yield return null;
        }
    }

    private IEnumerator<Wait?> IdleAnimation()
    {
        for (var t = 0f; ; t += Time.DeltaTime)
        {
            var phase = 0.1f * index;
            // Around the entry, which moves when the window changes.
            container.Transform.Position =
                Transform.Position + new Vector3(0, (MathF.Sin(idleAnimationSpeed * MathF.PI * (t - phase)) + phase) * idleAnimationDistance);
            yield return null;
        }
    }
}
