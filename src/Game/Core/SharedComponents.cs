using Quorvel.Pinegrove;
using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

/// <summary>Id of the configuration record that an entity was made from; on a record, its own id.</summary>
[Action, Config, Game, Quest]
public sealed class IdComponent : IComponent
{
    [EntityIndex]
    public string value;

    public override string ToString() => "ID=" + value;
}

/// <summary>Where an entity stands in the world. Its event comes last, so that views first learn what they show.</summary>
[Game, Event(Self, Added, priority: 1)]
public sealed class PositionComponent : IComponent
{
    public Vector3 value;
}

/// <summary>Rotation of the view in degrees.</summary>
[Game, Event(Self, Added)]
public sealed class RotationComponent : IComponent
{
    public float angle;
}

/// <summary>Scale of the view.</summary>
[Game, Event(Self, Added)]
public sealed class ScaleComponent : IComponent
{
    public Vector3 value;
}

/// <summary>Can be picked up and dragged.</summary>
[Game, Config, Event(Self, Added)]
public sealed class DraggableComponent : IComponent;

/// <summary>Can be tapped.</summary>
[Game, Config]
public sealed class TappableComponent : IComponent;
