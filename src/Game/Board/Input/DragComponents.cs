using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// <summary>The object was tapped twice in this frame.</summary>
[Game, Event(Self, Added)]
public sealed class DoubleTappedComponent : IComponent;

/// <summary>The object follows the finger.</summary>
[Game, Event(Any, Added), Event(Any, Removed), Event(Self, Added), Event(Self, Removed)]
public sealed class DraggingComponent : IComponent
{
    public Vector2 screenPosition;
}

/// <summary>The cell under the dragged object.</summary>
[Game]
public sealed class PossibleGridPositionComponent : IComponent
{
    public Vector2Int newPosition;
    public bool isProcessed;
}
