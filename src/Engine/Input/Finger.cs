namespace Hollowmarch.Engine;

/// <summary>
/// Down in the first frame, held in all between, moved or not, and in the last one either up or lost: then the window heard no
/// more of it, because another one took the focus or this one was minimised. A lost finger has not let go of anything, so what
/// it pressed is not clicked and what it carried goes back.
/// </summary>
public enum FingerPhase { Down, Held, Up, Lost }

/// <summary>A touch on the screen, or the mouse while its left button is down. Points are in <see cref="Screen"/> units.</summary>
public sealed class Finger
{
    /// <summary>So near to each other both presses of a double click are, in units: no fingertip meets the same spot again.</summary>
    private const float SecondNear = 100;

    /// <summary>The longest time between the two presses of a double click, in seconds.</summary>
    private const float DoubleClickTime = 0.6f;

    /// <summary>Seconds after which a hand no longer taps on.</summary>
    internal const float LongestPause = 0.9f;

    private readonly bool isSecond;
    private long askedIn = -1;
    private bool overScreens;

    /// <param name="before">The press before this one, whichever finger it was.</param>
    internal Finger(int id, Vector2 position, Finger? before)
    {
        Id = id;
        Position = PreviousPosition = StartPosition = position;
        TapsSince = DownTime;
        if (before == null || DownTime - before.DownTime > LongestPause || Vector2.Distance(position, before.StartPosition) > SecondNear)
            return;
        TapsSince = before.TapsSince;
        isSecond = !before.isSecond && DownTime - before.DownTime <= DoubleClickTime;
    }

    public int Id { get; }

    public FingerPhase Phase { get; internal set; }

    /// <summary>Up or lost: this is its last frame.</summary>
    public bool HasEnded => Phase is FingerPhase.Up or FingerPhase.Lost;

    public Vector2 Position { get; internal set; }

    /// <summary>Where the finger was in the last frame.</summary>
    public Vector2 PreviousPosition { get; internal set; }

    public Vector2 StartPosition { get; }

    /// <summary>The finger is too far from where it came down to click there.</summary>
    public bool HasStrayed => Vector2.Distance(Position, StartPosition) > Pointers.DragDistance;

    internal double DownTime { get; } = Time.Seen;

    /// <summary>The second press of a double click.</summary>
    internal bool IsSecondClick => isSecond && !HasStrayed;

    /// <summary>When the hand began to tap on this spot, again and again.</summary>
    internal double TapsSince { get; }

    /// <summary>A screen element lies under the finger, so the world behind it is not meant. Found out when asked.</summary>
    public bool IsOverScreens
    {
        get
        {
            if (askedIn != Time.FrameCount)
            {
                askedIn = Time.FrameCount;
                overScreens = Input.ScreenTest?.Invoke(Position) ?? false;
            }
            return overScreens;
        }
    }
}
