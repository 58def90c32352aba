using System.Collections.Concurrent;

namespace Hollowmarch.Ecs;

/// <summary>
/// Whoever names <c>I…Listener</c> interfaces in the class header hears those events with one call. Interfaces of other
/// contexts are left out, so that one class may listen to entities of several.
/// </summary>
public static class Listening
{
    /// <summary>The listener components that a class can stand in, worked out once.</summary>
    private static readonly ConcurrentDictionary<(Type Listener, Type Entity), int[]> events = [];

    public static void AddListeners(this Entity entity, object listener)
    {
        foreach (var index in EventsOf(listener, entity))
        {
            if (!entity.HasComponent(index))
                entity.AddComponent(index, (IComponent)Activator.CreateInstance(entity.Context.ComponentTypes[index])!);
            ((IListenerComponent)entity.GetComponent(index)).Add(listener);
        }
    }

    /// <summary>Ends what <see cref="AddListeners"/> began. The entity may have ended before.</summary>
    public static void RemoveListeners(this Entity entity, object listener)
    {
        foreach (var index in EventsOf(listener, entity))
        {
            if (entity.HasComponent(index) && !((IListenerComponent)entity.GetComponent(index)).Remove(listener))
                entity.RemoveComponent(index);
        }
    }

    private static int[] EventsOf(object listener, Entity entity) =>
        events.GetOrAdd((listener.GetType(), entity.GetType()), static (key, types) =>
            [.. Enumerable.Range(0, types.Count).Where(index => Listens(key.Listener, types[index]))], entity.Context.ComponentTypes);

    private static bool Listens(Type listener, Type component) =>
        component.BaseType is { IsGenericType: true } parent && parent.GetGenericTypeDefinition() == typeof(ListenerComponent<>)
        && parent.GenericTypeArguments[0].IsAssignableFrom(listener);
}
