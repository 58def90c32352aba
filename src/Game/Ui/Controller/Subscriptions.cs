using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Everything that somebody listens to for a while, so that all of it ends with one call.</summary>
public sealed class Subscriptions
{
    private readonly List<Action> endings = [];

    public int Count => endings.Count;

    /// <summary>Hears of changes of one entity: <c>Listen&lt;IEnergyListener&gt;(player, this)</c>.</summary>
    public void Listen<TListener>(Entity entity, TListener listener)
    {
        var types = entity.Context.ComponentTypes;
        var index = 0;
        while (types[index].BaseType != typeof(ListenerComponent<TListener>))
            index++;

        if (!entity.HasComponent(index))
            entity.AddComponent(index, (IComponent)Activator.CreateInstance(types[index])!);
        ((ListenerComponent<TListener>)entity.GetComponent(index)).value.Add(listener);
        endings.Add(() =>
        {
            if (!entity.IsEnabled || !entity.HasComponent(index))
                return;
            var listeners = ((ListenerComponent<TListener>)entity.GetComponent(index)).value;
            listeners.Remove(listener);
            if (listeners.Count == 0)
                entity.RemoveComponent(index);
        });
    }

    /// <summary>Hears of changes of any entity: <c>ListenAny&lt;IAnyXpListener&gt;(contexts.player, this)</c>.</summary>
    public void ListenAny<TListener>(IContext context, TListener listener)
    {
        var entity = context.CreateEntity();
        Listen(entity, listener);
        endings.Add(() =>
        {
            if (entity.IsEnabled)
                entity.Destroy();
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
