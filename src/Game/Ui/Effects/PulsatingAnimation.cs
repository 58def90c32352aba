namespace Quorvel.Pinegrove;

/// <summary>Lets its object swell along a curve, again and again.</summary>
public sealed class PulsatingAnimation : Behaviour
{
    private Vector3? initialScale;
    private Routine? routine;

    /// <summary>Number of pulses; -1 goes on without end.</summary>
    public int count = -1;
    public Curve curve = null!;

    /// <summary>In seconds.</summary>
    public float cooldownUntilNextAnimation = 1;
    public bool playOnEnable;

    public void Play()
    {
        routine?.Stop();
        routine = StartRoutine(Run(count));
    }

    protected override void OnEnabled()
    {
        Rest();
        if (playOnEnable)
            Play();
    }

    protected override void OnDisabled() => Rest();

    /// <summary>What rests has its own size.</summary>
    private void Rest()
    {
        routine?.Stop();
        if (initialScale is { } scale)
            Transform.LocalScale = scale;
    }

    private IEnumerator<Wait?> Run(int remaining)
    {
        Transform.LocalScale = initialScale ??= Transform.LocalScale;
        while (remaining is -1 or > 0)
        {
            Transform.LocalScale = Vector3.One;
            foreach (var step in Pulse.Once(Transform, curve))
                yield return step;
            yield return Wait.Seconds(cooldownUntilNextAnimation);
            if (remaining > 0)
                remaining--;
        }
    }
}
