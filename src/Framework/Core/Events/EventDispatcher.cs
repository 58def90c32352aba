namespace Quorvel.Framework;

/// <summary>Hears an event; all listeners share the one payload, so it is for reading only.</summary>
public delegate void EventDispatchAction(string eventType, IReadOnlyDictionary<string, object?>? payload);

/// <summary>
/// The bus of the framework: text event types with an optional payload. The last listener added is called first.
/// It holds its listeners until they are removed. An error in a listener ends the dispatch and reaches the sender.
/// </summary>
public static class EventDispatcher
{
    private static readonly Dictionary<string, List<EventLisenerData>> eventBinderMap = [];

    /// <returns>The reference of this registration, or nothing when the event type is empty or the callback is missing.</returns>
    public static string? AddEventListener(string? eventType, EventDispatchAction? dispatchCallbackAction, bool dispatchOnce = false)
    {
        if (string.IsNullOrEmpty(eventType) || dispatchCallbackAction == null)
            return null;
        if (!eventBinderMap.TryGetValue(eventType, out var listeners))
            eventBinderMap[eventType] = listeners = [];
        var listener = new EventLisenerData(eventType, dispatchCallbackAction, Guid.NewGuid().ToString(), dispatchOnce);
        listeners.Add(listener);
        return listener.ListenerRef;
    }

    public static void RemoveEventListener(string? eventType, string? listenerRef) =>
        Remove(eventType, listener => listener.ListenerRef == listenerRef);

    /// <summary>Removes the earliest registration of that callback.</summary>
    public static void RemoveEventListener(string? eventType, EventDispatchAction? dispatchCallbackAction) =>
        Remove(eventType, listener => listener.DispatchCallback == dispatchCallbackAction);

    public static void DispatchEvent(string? eventType, IReadOnlyDictionary<string, object?>? eventPayload = null)
    {
        if (eventType == null || !eventBinderMap.TryGetValue(eventType, out var listeners))
            return;
        // Over a copy: listeners come and go during the walk, newcomers wait for the next dispatch.
        foreach (var listener in listeners.ToArray().Reverse())
        {
            if (!listeners.Contains(listener))
                continue;
            // Out before its call: the same event raised from inside the call must not reach it again.
            if (listener.DispatchOnce)
                Remove(eventType, other => other == listener);
            listener.DispatchCallback(eventType, eventPayload);
        }
    }

    public static int EventListenerCountByType(string? eventType) =>
        eventType != null && eventBinderMap.TryGetValue(eventType, out var listeners) ? listeners.Count : 0;

    /// <summary>Empties the lists themselves, which a dispatch may just be walking through.</summary>
    public static void Reset()
    {
        foreach (var listeners in eventBinderMap.Values)
            listeners.Clear();
    }

    private static void Remove(string? eventType, Predicate<EventLisenerData> match)
    {
        if (eventType == null || !eventBinderMap.TryGetValue(eventType, out var listeners))
            return;
        lock (eventBinderMap)
        {
            var place = listeners.FindIndex(match);
            if (place >= 0)
                listeners.RemoveAt(place);
        }
    }
}

/// <summary>One registration on the bus.</summary>
internal sealed class EventLisenerData(string eventType, EventDispatchAction dispatchCallback, string listenerRef, bool dispatchOnce)
{
    public string EventType { get; } = eventType;

    public EventDispatchAction DispatchCallback { get; } = dispatchCallback;

    public string ListenerRef { get; } = listenerRef;

    public bool DispatchOnce { get; } = dispatchOnce;
}
