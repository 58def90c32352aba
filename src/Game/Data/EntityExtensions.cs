using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Turns entities into records, which are components by name in the order of the context, and records into entities.</summary>
public static class EntityExtensions
{
    /// <summary>The components of the given types, or all. They are the entity's own, not copies.</summary>
    public static OrderedDictionary<string, object> ToDict(this Entity entity, params Type[] componentTypes)
    {
        var record = new OrderedDictionary<string, object>();
        foreach (var index in entity.GetComponentIndices())
        {
            if (componentTypes.Length == 0 || componentTypes.Contains(entity.Context.ComponentTypes[index]))
                record.Add(entity.Context.ComponentNames[index], entity.GetComponent(index));
        }
        return record;
    }

    /// <summary>The records of many entities, in the order in which they were created.</summary>
    public static List<OrderedDictionary<string, object>> ToList(this IEnumerable<Entity> entities, params Type[] componentTypes) =>
        [.. entities.OrderBy(entity => entity.CreationIndex).Select(entity => entity.ToDict(componentTypes))];

    public static List<OrderedDictionary<string, object>> ToList<T>(this IGroup<T> group, params Type[] componentTypes) where T : Entity =>
        group.GetEntities().ToList(componentTypes);

    /// <summary>-1 when the context has no component of that name.</summary>
    public static int GetComponentIndex(this IContext context, string id)
    {
        for (var index = 0; index < context.ComponentNames.Count; index++)
        {
            if (context.ComponentNames[index] == id)
                return index;
        }
        return -1;
    }

    /// <summary>Null for a text that holds nothing. Anything but the component's fields is an error.</summary>
    public static IComponent? DeserializeComponent(this IContext context, int index, object? data) => data switch
    {
        JObject fields => (IComponent)fields.ToObject(context.ComponentTypes[index])!,
        JValue { Value: "" or "null" } or "" or "null" => null,
        _ => throw new JsonException("It is no object"),
    };

    /// <summary>
    /// Reads the components of a saved record without making an entity. Names that are unknown, or that no save holds, are
    /// skipped. With skipBroken a component that cannot be read is reported and costs nothing but itself; without it the
    /// whole record is refused.
    /// </summary>
    public static List<(int index, IComponent component)> ReadRecord(this IContext context, OrderedDictionary<string, object> record, bool skipBroken = false)
    {
        var components = new List<(int, IComponent)>();
        foreach (var (name, data) in record)
        {
            var index = context.GetComponentIndex(name);
            if (index < 0 || !SavedComponents.Contains(context.ComponentTypes[index]))
                continue;
            Take(name, skipBroken, () =>
            {
                if (context.DeserializeComponent(index, data) is { } component)
                    components.Add((index, component));
            });
        }
        return components;
    }

    /// <summary>A new entity with the components of a saved record; see ReadRecord.</summary>
    public static T DeserializeEntity<T>(this IContext<T> context, OrderedDictionary<string, object> record, bool skipBroken = false) where T : Entity =>
        context.CreateEntity(context.ReadRecord(record, skipBroken), skipBroken);

    /// <summary>The same from components that have been read.</summary>
    public static T CreateEntity<T>(this IContext<T> context, List<(int index, IComponent component)> components, bool skipBroken) where T : Entity
    {
        var entity = context.CreateEntity();
        // An index refuses a second entity of one key.
        foreach (var (index, component) in components)
            Take(context.ComponentNames[index], skipBroken, () => entity.AddComponent(index, component));
        return entity;
    }

    /// <summary>New entities for a saved list. One broken component costs only itself.</summary>
    public static List<T> DeserializeGroup<T>(this IContext<T> context, List<OrderedDictionary<string, object>> records) where T : Entity =>
        records.ConvertAll(record => context.DeserializeEntity(record, skipBroken: true));

    /// <summary>The same, each entity made ready by restore. One that is broken is reported and costs only itself.</summary>
    public static void RestoreGroup<T>(this IContext<T> context, List<OrderedDictionary<string, object>>? records, Action<T> restore) where T : Entity =>
        context.DeserializeGroup(records ?? []).RestoreAll(restore);

    internal static void RestoreAll<T>(this List<T> entities, Action<T> restore) where T : Entity
    {
        foreach (var entity in entities)
        {
            try
            {
                restore(entity);
            }
            catch (Exception error)
            {
                ErrorReporting.RecordException(error);
                (entity as GameEntity)?.RemoveFromGrid();
                entity.Destroy();
            }
        }
    }

    private static void Take(string name, bool skipBroken, Action read)
    {
        try
        {
            read();
        }
        catch (Exception error)
        {
            var fault = new JsonException($"The saved component {name} cannot be used: {error.GetBaseException().Message}", error);
            if (!skipBroken)
                throw fault;
            ErrorReporting.RecordException(fault);
        }
    }
}
