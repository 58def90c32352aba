using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// Unique id of a board object or quest; it survives saving.
[Game, Quest]
public sealed class UniqueIdComponent : IComponent
{
    [PrimaryEntityIndex]
    public string id;
}

/// The entity is destroyed late in this frame.
[Game, Event(Self, Added)]
public sealed class DestroyedComponent : IComponent;

/// Seconds until the entity is destroyed.
[Game]
public sealed class DestroyTimerComponent : IComponent
{
    public float time;
}

/// The entity loses its view and lives on.
[Game]
public sealed class DestroyViewComponent : IComponent;

/// Resource path of the template that the view is made from.
[Game, Config]
public sealed class PrefabComponent : IComponent
{
    public string name;
}

/// A template that is loaded already, in place of a path.
[Game]
public sealed class PrefabResourceComponent : IComponent
{
    public Template resource;
}

/// The view that shows the entity.
[Game]
public sealed class ViewComponent : IComponent
{
    public IViewController controller;
}

/// Physics body of the view, where it has one.
[Game]
public sealed class PhysicsComponent : IComponent
{
    public IPhysicsBody body;
}

/// The entity that this one belongs to.
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class ParentEntityComponent : IComponent
{
    public GameEntity parent;
}
