using Quorvel.Pinegrove;

/// <summary>One event of the followed finger.</summary>
[Input]
public sealed class FingerComponent : IComponent
{
    public Vector2 screenPosition;
    public Vector3 worldPosition;
    public Func<bool> isOverGUI;

    /// <summary>Answer of <see cref="isOverGUI"/> once it was asked.</summary>
    public bool? isOverGUICached;
}

/// <summary>The finger touched the screen in this frame.</summary>
[Input]
public sealed class FingerDownComponent : IComponent;

/// <summary>Two fingers moved apart (negative) or together (positive).</summary>
[Input]
public sealed class FingerPinchComponent : IComponent
{
    public float diff;
}

/// <summary>The finger is held down.</summary>
[Input]
public sealed class FingerSetComponent : IComponent;

/// <summary>The finger left the screen in this frame.</summary>
[Input]
public sealed class FingerUpComponent : IComponent;

/// <summary>Input systems skip and destroy the entity.</summary>
[Input]
public sealed class InputDestroyComponent : IComponent;

/// <summary>The board ignores all input.</summary>
[Input, Unique]
public sealed class InputDisabledComponent : IComponent;

/// <summary>Objects cannot be dragged until every request has been taken back.</summary>
[Input, Unique]
public sealed class InputDraggableDisabledComponent : IComponent
{
    public int counter;
}

/// <summary>Objects cannot be tapped until every request has been taken back.</summary>
[Input, Unique]
public sealed class InputTapDisabledComponent : IComponent
{
    public int counter;
}

/// <summary>The input belongs to the user interface.</summary>
[Input]
public sealed class OnGUIComponent : IComponent;
