using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// <summary>Unique id of a board object or quest; it survives saving.</summary>
[Game, Quest]
public sealed class UniqueIdComponent : IComponent
{
    [PrimaryEntityIndex]
    public string id;
}

/// <summary>The entity is destroyed late in this frame.</summary>
[Game, Event(Self, Added)]
public sealed class DestroyedComponent : IComponent;

/// <summary>Seconds until the entity is destroyed.</summary>
[Game]
public sealed class DestroyTimerComponent : IComponent
{
    public float time;
}

/// <summary>The entity loses its view and lives on.</summary>
[Game]
public sealed class DestroyViewComponent : IComponent;

/// <summary>Resource path of the template that the view is made from.</summary>
[Game, Config]
public sealed class PrefabComponent : IComponent
{
    public string name;
}

/// <summary>A template that is loaded already, in place of a path.</summary>
[Game]
public sealed class PrefabResourceComponent : IComponent
{
    public Template resource;
}

/// <summary>The view that shows the entity.</summary>
[Game]
public sealed class ViewComponent : IComponent
{
    public IViewController controller;
}

/// <summary>Physics body of the view, where it has one.</summary>
[Game]
public sealed class PhysicsComponent : IComponent
{
    public IPhysicsBody body;
}

/// <summary>The entity that this one belongs to.</summary>
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class ParentEntityComponent : IComponent
{
    public GameEntity parent;
}
