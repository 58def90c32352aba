using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Everything that somebody listens to for a while, so that all of it ends with one call.</summary>
public sealed class Subscriptions
{
    private readonly List<Action> endings = [];

    /// <summary>Hears of the entity whatever the listener's class header names: <c>ListenAll(player, this)</c>.</summary>
    public void ListenAll(Entity entity, object listener) =>
        Add(() => entity.AddListeners(listener), () => entity.RemoveListeners(listener));

    /// <summary>Hears of any entity, through the <c>IAny…Listener</c> in the class header: <c>ListenAll(contexts.player, this)</c>.</summary>
    public void ListenAll(IContext context, object listener)
    {
        var ear = context.CreateEntity();
        ear.AddListeners(listener);
        endings.Add(() =>
        {
            if (ear.IsEnabled)
                ear.Destroy();
        });
    }

    /// <summary>Hears an event of the framework's bus.</summary>
    public void Listen(string eventType, EventDispatchAction callback)
    {
        var reference = EventDispatcher.AddEventListener(eventType, callback);
        endings.Add(() => EventDispatcher.RemoveEventListener(eventType, reference));
    }

    /// <summary>Anything else that has an end.</summary>
    public void Add(Action begin, Action end)
    {
        begin();
        endings.Add(end);
    }

    public void Clear()
    {
        // The last ones first; an ending may bring new subscriptions.
        while (endings is [.., var ending])
        {
            endings.RemoveAt(endings.Count - 1);
            ending();
        }
    }
}
