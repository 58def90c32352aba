namespace Quorvel.Framework;

/// <summary>
/// Moves timers on by the time of each frame. It comes in whole steps, and what is left over comes with a later frame: a timer
/// of hours that added up the bare frame times would lose minutes to rounding, or on a fast display stand still.
/// </summary>
public sealed class TimerClock
{
    /// <summary>A power of two: up to a day and a half a float holds every multiple of it exactly.</summary>
    private const float Step = 1 / 128f;

    private long countedFrame = -1;
    private double uncounted;
    private float deltaTime;

    /// <summary>How fast it goes beside the engine's time.</summary>
    public float Scale { get; set; } = 1;

    /// <summary>What timers count in this frame.</summary>
    public float DeltaTime
    {
        get
        {
            if (countedFrame == Time.FrameCount)
                return deltaTime;
            countedFrame = Time.FrameCount;
            uncounted += Time.DeltaTime * Scale;
            deltaTime = (float)Math.Floor(uncounted / Step) * Step;
            uncounted -= deltaTime;
            return deltaTime;
        }
    }

    /// <summary>
    /// Moves a timer on by this frame. True when a new whole second began: then its component is replaced, so that
    /// whoever shows the time hears of it, but not sixty times a second.
    /// </summary>
    public bool CountUp(ref float timer) => Advance(ref timer, DeltaTime);

    /// <summary>The same for a timer of what remains.</summary>
    public bool CountDown(ref float timer) => Advance(ref timer, -DeltaTime);

    private static bool Advance(ref float timer, float seconds)
    {
        var before = MathF.Floor(timer);
        timer += seconds;
        return MathF.Floor(timer) != before;
    }
}
