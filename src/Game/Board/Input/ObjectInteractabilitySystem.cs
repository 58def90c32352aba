namespace Quorvel.Pinegrove;

/// <summary>Keeps the mark of the objects that take part in play: not those that are dead, sold, stored, waiting or on their way out.</summary>
public sealed class ObjectInteractabilitySystem(Contexts contexts) : IInitializeSystem, ITearDownSystem
{
    private readonly IGroup<GameEntity>[] groups =
    [
        contexts.game.GetGroup(GameMatcher.CampObject),
        contexts.game.GetGroup(GameMatcher.Destroyed),
        contexts.game.GetGroup(GameMatcher.IncomingItem),
        contexts.game.GetGroup(GameMatcher.DeadObject),
        contexts.game.GetGroup(GameMatcher.SoldObject),
        contexts.game.GetGroup(GameMatcher.InObjectStorage),
    ];

    public void Initialize()
    {
        foreach (var group in groups)
        {
            group.EntityAdded += OnChanged;
            group.EntityRemoved += OnChanged;
        }
    }

    public void TearDown()
    {
        foreach (var group in groups)
        {
            group.EntityAdded -= OnChanged;
            group.EntityRemoved -= OnChanged;
        }
    }

    private static void OnChanged(IGroup<GameEntity> group, GameEntity entity, int index, IComponent component)
    {
        if (!entity.IsEnabled)
            return;
        entity.isInteractable = entity is
        {
            isIncomingItem: false, isDeadObject: false, hasSoldObject: false, isDestroyed: false, isInObjectStorage: false,
        };
        if (entity is not { isInteractable: false, isPickUp: true })
            return;
        // Another finger has sold it or given it away: the hand that still holds it is empty now.
        entity.isPickUp = false;
        if (entity.hasDragging)
            entity.RemoveDragging();
    }
}
