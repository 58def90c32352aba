using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// The object was tapped twice in this frame.
[Game, Event(Self, Added)]
public sealed class DoubleTappedComponent : IComponent;

/// The object follows the finger.
[Game, Event(Any, Added), Event(Any, Removed), Event(Self, Added), Event(Self, Removed)]
public sealed class DraggingComponent : IComponent
{
    public Vector2 screenPosition;
}

/// The cell under the dragged object.
[Game]
public sealed class PossibleGridPositionComponent : IComponent
{
    public Vector2Int newPosition;
    public bool isProcessed;
}
