using Quorvel.Pinegrove;
using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

/// Id of the configuration record that an entity was made from; on a record, its own id.
[Action, Config, Game, Quest]
public sealed class IdComponent : IComponent
{
    [EntityIndex]
    public string value;

    public override string ToString() => "ID=" + value;
}

/// Where an entity stands in the world. Its event comes last, so that views first learn what they show.
[Game, Event(Self, Added, priority: 1)]
public sealed class PositionComponent : IComponent
{
    public Vector3 value;
}

/// Rotation of the view in degrees.
[Game, Event(Self, Added)]
public sealed class RotationComponent : IComponent
{
    public float angle;
}

/// Scale of the view.
[Game, Event(Self, Added)]
public sealed class ScaleComponent : IComponent
{
    public Vector3 value;
}

/// Can be picked up and dragged.
[Game, Config, Event(Self, Added)]
public sealed class DraggableComponent : IComponent;

/// Can be tapped.
[Game, Config]
public sealed class TappableComponent : IComponent;
