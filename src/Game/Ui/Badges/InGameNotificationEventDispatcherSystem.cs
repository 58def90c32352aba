using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Tells everybody, by an event named like the badge, when its count has changed.</summary>
public sealed class InGameNotificationEventDispatcherSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.InGameNotification)
{
    private readonly Dictionary<string, int> lastValues = [];

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var (id, count) in entities.SelectMany(static entity => entity.inGameNotification.notifications.ToArray()))
        {
            if (lastValues.TryGetValue(id, out var last) && last == count)
                continue;
            lastValues[id] = count;
            EventDispatcher.DispatchEvent(id, new Dictionary<string, object?> { ["value"] = count });
        }
    }
}
