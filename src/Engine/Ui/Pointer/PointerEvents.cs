namespace Hollowmarch.Engine;

/// <summary>What one finger does to a screen element.</summary>
/// <param name="Finger">Its id; the mouse is a finger too.</param>
/// <param name="Position">Where it is now, as a screen point.</param>
/// <param name="Delta">How far it came since the last frame.</param>
/// <param name="PressPosition">Where it went down.</param>
/// <param name="IsLost">It ends without having let go; see <see cref="FingerPhase"/>.</param>
public readonly record struct PointerEvent(int Finger, Vector2 Position, Vector2 Delta, Vector2 PressPosition, bool IsLost);

/// <summary>Hears a finger that goes down on the object or on something below it.</summary>
public interface IPointerDown
{
    void OnPointerDown(PointerEvent pointer);
}

/// <summary>Hears the end of a press that it heard, wherever the finger is then.</summary>
public interface IPointerUp
{
    void OnPointerUp(PointerEvent pointer);
}

/// <summary>Hears a press and release on the same object, unless a drag came between.</summary>
public interface IPointerClick
{
    void OnPointerClick(PointerEvent pointer);
}

/// <summary>Follows a finger that went down here and then moved.</summary>
public interface IDrag
{
    void OnDragStarted(PointerEvent pointer) { }

    void OnDrag(PointerEvent pointer);

    void OnDragEnded(PointerEvent pointer) { }
}
