using Newtonsoft.Json.Linq;

namespace Quorvel.Pinegrove;

/// <summary>A component that content names by its type.</summary>
public readonly struct ComponentInfo(int index, Type type)
{
    /// <summary>The component's index in its context.</summary>
    public readonly int index = index;

    public readonly Type type = type;

    /// <summary>A new component with the fields that content gives; the others keep their defaults.</summary>
    public IComponent Create(JToken? data) =>
        (IComponent)(data?.ToObject(type) ?? Activator.CreateInstance(type)!);
}

/// <summary>The components of a context by name. Content can name these types and no others.</summary>
internal sealed class ComponentTypes(string kind, string[] names, Type[] types)
{
    private readonly Dictionary<string, ComponentInfo> infos =
        names.Select((name, index) => (name, info: new ComponentInfo(index, types[index]))).ToDictionary(x => x.name, x => x.info);

    public ComponentInfo this[string name] =>
        infos.TryGetValue(name, out var info) ? info : throw new KeyNotFoundException($"'{name}' is not a valid {kind} type!");
}
