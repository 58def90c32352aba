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
    private long askedIn = -1;
    private bool overScreens;

    internal Finger(int id, Vector2 position)
    {
        Id = id;
        Position = PreviousPosition = StartPosition = position;
    }

    public int Id { get; }

    public FingerPhase Phase { get; internal set; }

    /// <summary>Up or lost: this is its last frame.</summary>
    public bool HasEnded => Phase is FingerPhase.Up or FingerPhase.Lost;

    public Vector2 Position { get; internal set; }

    /// <summary>Where the finger was in the last frame.</summary>
    public Vector2 PreviousPosition { get; internal set; }

    public Vector2 StartPosition { get; }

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
