namespace Quorvel.Pinegrove;

/// Lets its object swell along a curve, again and again.
public sealed class PulsatingAnimation : Behaviour
{
    private Vector3? initialScale;

    /// Number of pulses; -1 goes on without end.
    public int count = -1;
    public Curve curve = null!;

    /// In seconds.
    public float cooldownUntilNextAnimation = 1;
    public bool playOnEnable;

    public void Play() => StartRoutine(Pulse(count));

    protected override void OnEnabled()
    {
        if (initialScale is { } scale)
            Transform.LocalScale = scale;
        if (playOnEnable)
            Play();
    }

    private IEnumerator<Wait?> Pulse(int remaining)
    {
        Transform.LocalScale = initialScale ??= Transform.LocalScale;
        while (remaining is -1 or > 0)
        {
            Transform.LocalScale = Vector3.One;
            for (var time = 0f; time < curve.Duration;)
            {
                yield return null;
                time += Time.DeltaTime;
                Transform.LocalScale = Vector3.One * curve.At(time);
            }
            Transform.LocalScale = Vector3.One;
            yield return Wait.Seconds(cooldownUntilNextAnimation);
            if (remaining > 0)
                remaining--;
        }
    }
}
