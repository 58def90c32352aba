namespace Quorvel.Framework;

/// <summary>Who wants to hear of which event of a sign-in. Everybody is called in the order of adding, also when somebody leaves meanwhile.</summary>
internal sealed class EventCallbacks<T> where T : struct, Enum
{
    private readonly Dictionary<T, List<Action>> listeners = [];

    public void Add(T kind, Action listener)
    {
        if (!listeners.TryGetValue(kind, out var list))
            listeners[kind] = list = [];
        list.Add(listener);
    }

    public void Remove(T kind, Action listener) => listeners.GetValueOrDefault(kind)?.Remove(listener);

    public void Call(T kind)
    {
        foreach (var listener in listeners.GetValueOrDefault(kind)?.ToArray() ?? [])
            listener();
    }
}
