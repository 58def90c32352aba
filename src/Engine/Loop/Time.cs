using System.Diagnostics;

namespace Hollowmarch.Engine;

/// <summary>The clocks of the running program. They stand still while the window is minimised.</summary>
public static class Time
{
    /// <summary>The longest step that game time takes in one frame, so that a hitch does not finish every animation at once.</summary>
    public const float LongestFrame = 1f / 3;

    /// <summary>As long as that a frame counts for somebody who looks on.</summary>
    private const float LongestLook = 0.1f;

    private const int CalmSteps = 15;

    private static long start;

    /// <summary>Seconds of game time since the last frame: scaled and never longer than <see cref="LongestFrame"/>.</summary>
    public static float DeltaTime { get; private set; }

    /// <summary>Seconds since the last frame as they were.</summary>
    public static float UnscaledDeltaTime { get; private set; }

    /// <summary>Game time since the start: the sum of all <see cref="DeltaTime"/>.</summary>
    public static double Now { get; private set; }

    /// <summary>Running time since the start, whatever the scale.</summary>
    public static double UnscaledNow { get; private set; }

    /// <summary>
    /// Seconds in which a player could see something and answer it, whatever the scale. It hardly moves on while a frame stands still: nobody has
    /// read meanwhile what came with it, and what was pressed is heard only now.
    /// </summary>
    public static double Seen { get; private set; }

    /// <summary>Seconds since the start by the machine's clock, which goes on within a frame.</summary>
    public static double SinceStart => Stopwatch.GetElapsedTime(start).TotalSeconds;

    public static long FrameCount { get; private set; }

    /// <summary>
    /// Whether what moves gently and for ever moves in this frame. So many steps in a second look smooth, and as all take them
    /// together, the window rests in between.
    /// </summary>
    public static bool IsCalmStep => (long)(Now * CalmSteps) != (long)((Now - DeltaTime) * CalmSteps);

    /// <summary>1 is normal speed, 0 stops the game's time.</summary>
    public static float Scale { get; set; } = 1;

    /// <summary>
    /// The calendar's time. While the program hears that the machine has slept it is still the moment of falling
    /// asleep, so that what is saved then does not hide the time away.
    /// </summary>
    public static DateTime UtcNow => Calendar();

    internal static Func<DateTime> Calendar { get; set; } = static () => DateTime.UtcNow;

    internal static void Start() => start = Stopwatch.GetTimestamp();

    internal static void Advance(float seconds)
    {
        UnscaledDeltaTime = seconds;
        DeltaTime = MathF.Min(seconds, LongestFrame) * Scale;
        UnscaledNow += seconds;
        Seen += MathF.Min(seconds, LongestLook);
        Now += DeltaTime;
        FrameCount++;
    }

    internal static void Reset()
    {
        DeltaTime = UnscaledDeltaTime = 0;
        Now = UnscaledNow = Seen = 0;
        FrameCount = 0;
        Scale = 1;
        Calendar = static () => DateTime.UtcNow;
    }
}
