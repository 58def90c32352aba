using Quorvel.Pinegrove;

/// One event of the followed finger.
[Input]
public sealed class FingerComponent : IComponent
{
    public Vector2 screenPosition;
    public Vector3 worldPosition;
    public Func<bool> isOverGUI;

    /// Answer of <see cref="isOverGUI"/> once it was asked.
    public bool? isOverGUICached;
}

/// The finger touched the screen in this frame.
[Input]
public sealed class FingerDownComponent : IComponent;

/// Two fingers moved apart (negative) or together (positive).
[Input]
public sealed class FingerPinchComponent : IComponent
{
    public float diff;
}

/// The finger is held down.
[Input]
public sealed class FingerSetComponent : IComponent;

/// The finger left the screen in this frame.
[Input]
public sealed class FingerUpComponent : IComponent;

/// Input systems skip and destroy the entity.
[Input]
public sealed class InputDestroyComponent : IComponent;

/// The board ignores all input.
[Input, Unique]
public sealed class InputDisabledComponent : IComponent;

/// Objects cannot be dragged until every request has been taken back.
[Input, Unique]
public sealed class InputDraggableDisabledComponent : IComponent
{
    public int counter;
}

/// Objects cannot be tapped until every request has been taken back.
[Input, Unique]
public sealed class InputTapDisabledComponent : IComponent
{
    public int counter;
}

/// The input belongs to the user interface.
[Input]
public sealed class OnGUIComponent : IComponent;
