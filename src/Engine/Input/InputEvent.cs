namespace Hollowmarch.Engine;

internal enum InputKind { Down, Move, Up, Cancel, Hover, Wheel, Text, KeyDown, KeyUp, ReleaseAll }

/// <summary>Something the player did, on its way into the next frame.</summary>
internal readonly record struct InputEvent(
    InputKind Kind, int Finger = 0, Vector2 Point = default, float Amount = 0, Key Key = Key.None, string Text = "")
{
    /// <summary>The window has lost all fingers and keys and will not hear of their release.</summary>
    public static readonly InputEvent Lost = new(InputKind.ReleaseAll);

    public static InputEvent Touch(int finger, Vector2 point) => new(InputKind.Down, finger, point);

    public static InputEvent Move(int finger, Vector2 point) => new(InputKind.Move, finger, point);

    public static InputEvent Release(int finger, Vector2 point) => new(InputKind.Up, finger, point);

    /// <summary>The system has taken the finger away, perhaps for a gesture of its own.</summary>
    public static InputEvent Cancel(int finger, Vector2 point) => new(InputKind.Cancel, finger, point);

    public static InputEvent Hover(Vector2 point) => new(InputKind.Hover, Point: point);

    public static InputEvent Wheel(float notches) => new(InputKind.Wheel, Amount: notches);

    public static InputEvent Typed(string text) => new(InputKind.Text, Text: text);

    public static InputEvent KeyDown(Key key) => new(InputKind.KeyDown, Key: key);

    public static InputEvent KeyUp(Key key) => new(InputKind.KeyUp, Key: key);
}
