namespace Quorvel.Pinegrove;

/// <summary>Swells its own object again and again while it runs.</summary>
public abstract class Pulse : Behaviour
{
    /// <summary>Size over time.</summary>
    public Curve curve = null!;

    /// <summary>Seconds of rest between two pulses.</summary>
    public float cooldownUntilNextAnimation = 1;

    /// <summary>The first pulse comes within so many seconds, that many objects do not move as one.</summary>
    public float longestDelay;

    private Routine? animation;

    protected bool IsPulsing
    {
        get => animation is { IsRunning: true };
        set
        {
            if (value && IsPulsing)
                return;
            animation?.Stop();
            Transform.LocalScale = Vector3.One;
            animation = value ? StartRoutine(Run()) : null;
        }
    }

    /// <summary>The steps of one pulse, for a routine; it ends at the normal size.</summary>
    internal static IEnumerable<Wait?> Once(Transform transform, Curve curve)
    {
        for (var time = 0f; time < curve.Duration;)
        {
            yield return null;
            time += Time.DeltaTime;
            transform.LocalScale = Vector3.One * curve.At(time);
        }
        transform.LocalScale = Vector3.One;
    }

    private IEnumerator<Wait?> Run()
    {
        if (longestDelay > 0)
            yield return Wait.Seconds(Random.Shared.NextSingle() * longestDelay);
        while (true)
        {
            foreach (var step in Once(Transform, curve))
                yield return step;
            yield return Wait.Seconds(cooldownUntilNextAnimation);
        }
    }
}
