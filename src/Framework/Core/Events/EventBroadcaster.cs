namespace Quorvel.Framework;

/// <summary>The listeners of one object, by event key, called in the order of their registration.</summary>
public sealed class EventBroadcaster<TEventKey> where TEventKey : notnull
{
    private readonly Dictionary<TEventKey, List<Action<TEventKey, object?>>> _listeners = [];

    /// <summary>A callback that is registered for the event already is not added again.</summary>
    public void AddListener(TEventKey eventType, Action<TEventKey, object?> callback)
    {
        if (!_listeners.TryGetValue(eventType, out var callbacks))
            _listeners[eventType] = callbacks = [];
        if (!callbacks.Contains(callback))
            callbacks.Add(callback);
    }

    public void RemoveListener(TEventKey eventType, Action<TEventKey, object?> callback)
    {
        if (_listeners.TryGetValue(eventType, out var callbacks))
            callbacks.Remove(callback);
    }

    public void FireListeners(TEventKey eventType, object? optionalData = null)
    {
        if (!_listeners.TryGetValue(eventType, out var callbacks))
            return;
        // Over a copy, because a listener may remove itself.
        foreach (var callback in callbacks.ToArray())
            callback(eventType, optionalData);
    }

    public void ResetListeners() => _listeners.Clear();
}

public interface IListenable<TEventKey> where TEventKey : notnull
{
    EventBroadcaster<TEventKey> Broadcaster { get; }
}

public static class ListenableExtensions
{
    public static void AddListener<TEventKey>(this IListenable<TEventKey> listenable, TEventKey eventType, Action<TEventKey, object?> callback)
        where TEventKey : notnull => listenable.Broadcaster.AddListener(eventType, callback);

    public static void RemoveListener<TEventKey>(this IListenable<TEventKey> listenable, TEventKey eventType, Action<TEventKey, object?> callback)
        where TEventKey : notnull => listenable.Broadcaster.RemoveListener(eventType, callback);

    public static void FireListeners<TEventKey>(this IListenable<TEventKey> listenable, TEventKey eventType, object? optionalData = null)
        where TEventKey : notnull => listenable.Broadcaster.FireListeners(eventType, optionalData);

    public static void ResetListeners<TEventKey>(this IListenable<TEventKey> listenable)
        where TEventKey : notnull => listenable.Broadcaster.ResetListeners();
}
