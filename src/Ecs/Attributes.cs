namespace Hollowmarch.Ecs;

/// <summary>
/// Puts a component into a context. Each context is one attribute that derives from this one, named after it:
/// <c>GameAttribute</c> makes the context "Game". A component may stand in several contexts.
/// </summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = false)]
public abstract class ContextAttribute : Attribute;

/// <summary>At most one entity of a context carries the component, and the context itself gives access to it.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class UniqueAttribute : Attribute;

/// <summary>Who hears of a change.</summary>
public enum EventTarget
{
    /// <summary>Every entity that carries the listener component.</summary>
    Any,

    /// <summary>Only the changed entity, when it carries the listener component.</summary>
    Self,
}

/// <summary>Which change of a component raises the event.</summary>
public enum EventType
{
    /// <summary>The component was added or replaced.</summary>
    Added,

    /// <summary>The component was removed.</summary>
    Removed,
}

/// <summary>
/// Tells listeners at the end of a frame that the component changed. A listener component, its interface and the system
/// that calls it are generated. Events run by rising priority.
/// </summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class EventAttribute(EventTarget target, EventType type = EventType.Added, int priority = 0) : Attribute
{
    public EventTarget Target { get; } = target;

    public EventType Type { get; } = type;

    public int Priority { get; } = priority;
}

/// <summary>The contexts can look up all entities by the value of this field.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class EntityIndexAttribute : Attribute;

/// <summary>The contexts can look up the one entity with a given value of this field.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class PrimaryEntityIndexAttribute : Attribute;

/// <summary>What happens at the end of a frame to an entity that carries a component.</summary>
public enum CleanupMode
{
    RemoveComponent,
    DestroyEntity,
}

/// <summary>The component lives for one frame.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class CleanupAttribute(CleanupMode mode) : Attribute
{
    public CleanupMode Mode { get; } = mode;
}
