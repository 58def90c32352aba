using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>The tutorial's own bus: the game tells what the player does, and the steps of the tutorial listen.</summary>
public static class TutorialEventDispatcher
{
    private static readonly PerRun<OrderedDictionary<string, List<EventListenerData>>> eventBinderMap = new(static () => []);

    public delegate void EventDispatchAction(string eventType, IReadOnlyDictionary<string, object?>? payload);

    /// <summary>The same listener may be added several times and is then called as often.</summary>
    public static void AddEventListener(string? type, EventDispatchAction? callback)
    {
        if (string.IsNullOrEmpty(type) || callback == null)
            return;
        if (!eventBinderMap.Value.TryGetValue(type, out var listeners))
            eventBinderMap.Value.Add(type, listeners = []);
        listeners.Add(new EventListenerData(type, callback));
    }

    /// <summary>Takes back one registration, the oldest.</summary>
    public static void RemoveEventListener(string? type, EventDispatchAction? callback)
    {
        if (string.IsNullOrEmpty(type) || callback == null || !eventBinderMap.Value.TryGetValue(type, out var listeners))
            return;
        var index = listeners.FindIndex(listener => listener.DispatchCallback == callback);
        if (index >= 0)
            listeners.RemoveAt(index);
    }

    /// <summary>Calls the listeners, the last added first. One that is removed meanwhile is not called, nor is one that is added.</summary>
    public static void DispatchEvent(string? type, IReadOnlyDictionary<string, object?>? payload = null)
    {
        if (string.IsNullOrEmpty(type) || !eventBinderMap.Value.TryGetValue(type, out var listeners) || listeners.Count == 0)
            return;
        var snapshot = listeners.ToArray();
        for (var i = snapshot.Length - 1; i >= 0; i--)
        {
            if (listeners.Contains(snapshot[i]))
                snapshot[i].DispatchCallback(type, payload);
        }
    }

    /// <summary>Each event that ever had listeners, with their number.</summary>
    internal static IEnumerable<string> ListEvents() => eventBinderMap.Value.Select(static entry => $"{entry.Key} | {entry.Value.Count}");

    public static void PrintEvents()
    {
        foreach (var line in ListEvents())
            Terminal.Logger.Log(line);
    }

    /// <summary>One registration. Two of the same listener are not the same one.</summary>
    private sealed class EventListenerData(string eventType, EventDispatchAction dispatchCallback)
    {
        public string EventType => eventType;

        public EventDispatchAction DispatchCallback => dispatchCallback;
    }
}
