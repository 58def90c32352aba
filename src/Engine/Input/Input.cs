namespace Hollowmarch.Engine;

/// <summary>A key press as it came, also the repeated ones of a key that is held.</summary>
public readonly record struct KeyPress(Key Key, bool Repeated);

/// <summary>
/// A key press, or letters: what the keyboard did in one moment, and whether a shortcut's key (Ctrl, or Command on a Mac) and
/// Shift were held then. At the end of a frame a quick hand has let go of them.
/// </summary>
internal readonly record struct Keystroke(KeyPress? Press, string Text, bool WithCommand, bool WithShift);

/// <summary>
/// Fingers, wheel and keys as they are in this frame. Whatever happens between frames waits for the next one, so
/// that nobody sees the input change halfway through a frame.
/// </summary>
public static class Input
{
    private static readonly Queue<InputEvent> Events = new();
    private static readonly List<Finger> AllFingers = [];
    private static readonly List<KeyPress> Presses = [];
    private static readonly List<Keystroke> Strokes = [];
    private static readonly HashSet<Key> Held = [];
    private static Finger? lastPress;

    /// <summary>The finger that was given away: it comes down once more in the next frame.</summary>
    private static Finger? returning;

    /// <summary>Everything that touches the screen, in the order of coming down.</summary>
    public static IReadOnlyList<Finger> Fingers => AllFingers;

    /// <summary>The newest press is the second one of a double click, for whoever takes both as one.</summary>
    public static bool IsSecondClick => AllFingers is [.., { IsSecondClick: true }];

    /// <summary>Somebody presses or has just pressed, and may press again before he has seen what came of it.</summary>
    public static bool IsTapping => lastPress != null && (AllFingers.Count > 0 || Time.Seen <= lastPress.DownTime + Finger.LongestPause);

    /// <summary>When the hand began to tap where it taps now, in <see cref="Time.Seen"/>.</summary>
    public static double TapsSince => IsTapping ? lastPress!.TapsSince : Time.Seen;

    /// <summary>Where the hand has pressed last.</summary>
    public static Vector2 LastPress => lastPress?.StartPosition ?? Pointer;

    /// <summary>When the finger came down that does something now, in <see cref="Time.Seen"/>.</summary>
    public static double PressedAt => AllFingers is [.., var finger] ? finger.DownTime : Time.Seen;

    /// <summary>Where the mouse is, pressed or not, or the finger that moved last.</summary>
    public static Vector2 Pointer { get; private set; }

    /// <summary>Notches that the wheel turned since the last frame; positive away from the player.</summary>
    public static float Wheel { get; private set; }

    /// <summary>Key presses since the last frame, in order.</summary>
    public static IReadOnlyList<KeyPress> KeyPresses => Presses;

    /// <summary>
    /// Key presses since the last frame and the letters that the keyboard's layout makes of them, in their common order, for
    /// whoever writes with them.
    /// </summary>
    internal static IReadOnlyList<Keystroke> Keystrokes => Strokes;

    /// <summary>Raised in every frame once the screens have had their share of the input, before any behaviour has its frame.</summary>
    public static event Action? Arrived;

    /// <summary>True while a text field waits for letters; only then does the system offer its help with typing.</summary>
    public static bool ReadsText { get; set; }

    /// <summary>Tells whether a screen element lies under a point.</summary>
    internal static Func<Vector2, bool>? ScreenTest { get; set; }

    /// <summary>True in the frame in which the key went down.</summary>
    public static bool KeyPressed(Key key) => Presses.Contains(new KeyPress(key, Repeated: false));

    public static bool KeyHeld(Key key) => Held.Contains(key);

    /// <summary>What a finger has pressed gives it away: it is lost there, and comes down once more, for whatever lies behind.</summary>
    public static void PressAgain(int id)
    {
        if (FindFinger(id) is not { HasEnded: false } finger)
            return;
        finger.Phase = FingerPhase.Lost;
        returning = finger;
    }

    internal static void Post(in InputEvent input) => Events.Enqueue(input);

    internal static void BeginFrame()
    {
        Wheel = 0;
        Presses.Clear();
        Strokes.Clear();
        AllFingers.RemoveAll(static finger => finger.HasEnded);
        foreach (var finger in AllFingers)
        {
            finger.Phase = FingerPhase.Held;
            finger.PreviousPosition = finger.Position;
        }
        if (returning != null)
            AllFingers.Add(lastPress = new Finger(returning.Id, returning.StartPosition, lastPress));
        returning = null;
        while (Events.TryPeek(out var next) && Apply(next))
            Events.Dequeue();
    }

    internal static void Announce() => Guarded.Call(Arrived, "input");

    internal static void Reset()
    {
        Events.Clear();
        AllFingers.Clear();
        lastPress = returning = null;
        Presses.Clear();
        Strokes.Clear();
        Held.Clear();
        Wheel = 0;
        Pointer = default;
        ReadsText = false;
        ScreenTest = null;
        Arrived = null;
    }

    /// <summary>
    /// False when the event has to wait: a finger that came down or up in this frame shows that for a whole frame,
    /// or quick clicks would be lost. What follows waits too and keeps its order.
    /// </summary>
    private static bool Apply(in InputEvent input)
    {
        switch (input.Kind)
        {
            case InputKind.Down or InputKind.Move or InputKind.Up or InputKind.Cancel:
                return ApplyFinger(input);
            case InputKind.Hover:
                Pointer = input.Point;
                break;
            case InputKind.Wheel:
                Wheel += input.Amount;
                break;
            case InputKind.Text:
                AddStroke(null, input.Text);
                break;
            case InputKind.KeyDown:
                Presses.Add(new KeyPress(input.Key, Repeated: !Held.Add(input.Key)));
                AddStroke(Presses[^1]);
                break;
            case InputKind.KeyUp:
                Held.Remove(input.Key);
                break;
            case InputKind.ReleaseAll:
                return ReleaseAll();
        }
        return true;
    }

    private static void AddStroke(KeyPress? press, string text = "") =>
        Strokes.Add(new Keystroke(press, text, Held.Contains(Key.Control) || Held.Contains(Key.Command), Held.Contains(Key.Shift)));

    private static bool ApplyFinger(in InputEvent input)
    {
        var finger = FindFinger(input.Finger);
        if (finger == null)
        {
            if (input.Kind != InputKind.Down)
                return true;
            AllFingers.Add(lastPress = new Finger(input.Finger, input.Point, lastPress));
            Pointer = input.Point;
            return true;
        }
        if (finger.Phase != FingerPhase.Held)
            return false;
        finger.Position = Pointer = input.Point;
        if (input.Kind == InputKind.Up)
            finger.Phase = FingerPhase.Up;
        else if (input.Kind == InputKind.Cancel)
            finger.Phase = FingerPhase.Lost;
        return true;
    }

    /// <summary>Comes twice when the window is minimised: it loses the focus, and the program pauses.</summary>
    private static bool ReleaseAll()
    {
        if (AllFingers.Exists(static finger => finger.Phase == FingerPhase.Down))
            return false;
        foreach (var finger in AllFingers)
        {
            if (!finger.HasEnded)
                finger.Phase = FingerPhase.Lost;
        }
        Held.Clear();
        lastPress = null; // whoever comes back begins anew
        return true;
    }

    private static Finger? FindFinger(int id)
    {
        foreach (var finger in AllFingers)
        {
            if (finger.Id == id)
                return finger;
        }
        return null;
    }
}
