namespace Quorvel.Pinegrove;

/// <summary>The camera that shows the board.</summary>
[Game, Unique]
public sealed class CameraComponent : IComponent
{
    public WorldCamera comp;
}

/// <summary>What the camera may show of the stage, and how far it zooms.</summary>
[Game]
public sealed class CameraBoundsComponent : IComponent
{
    public float originX;
    public float originY;
    public float minX;
    public float minY;
    public float maxX;
    public float maxY;
    public float minZoom;
    public float maxZoom;
}

/// <summary>The camera cannot be dragged while anyone holds a lock.</summary>
[Game]
public sealed class CameraLockedComponent : IComponent
{
    public int lockerAmount;
}

/// <summary>
/// Asks the camera to a place; a flexible one beyond the bounds is drawn back instead of cut. Nobody reads it afterwards: where
/// the view stands, its position alone tells, for whatever glides moves nothing else.
/// </summary>
[Game]
public sealed class CameraPositionComponent : IComponent
{
    public Vector3 value;
    public bool isFlex;
}

/// <summary>The camera glides to a position and zoom; see <see cref="CameraExtensions.GlideTo"/>.</summary>
[Game]
public sealed class CameraTargetComponent : IComponent
{
    public Vector2 position;
    public float zoom;
    public float duration;
    public Easing.Functions easing;
}

/// <summary>Request to show a place on the board; input rests meanwhile.</summary>
[Game, Unique]
public sealed class FocusComponent : IComponent
{
    public Vector3 position;
    public float zoom;
    public float duration;
}

/// <summary>Size of the camera's picture in world units.</summary>
[Game]
public sealed class OrthographicComponent : IComponent
{
    public float size;
    public float zoom;
    public float multiplier;
}
