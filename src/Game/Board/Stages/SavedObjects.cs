namespace Quorvel.Pinegrove;

/// <summary>Puts saved objects back on the board. What the content lacks by now leaves it; the save keeps that.</summary>
public sealed class SavedObjects(GameContext gameContext, EntityService entityService)
{
    private readonly List<GameEntity> crowdedOut = [];

    /// <summary>Objects whose place is taken are left for <see cref="RestoreCrowdedOut"/>.</summary>
    /// <param name="hasBackpack">Without one, what was left in it waits for room.</param>
    public void Restore(List<OrderedDictionary<string, object>>? records, bool hasBackpack) => gameContext.RestoreGroup(records, entity =>
    {
        if (!entity.hasId || !ConfigManager.TryGetConfigEntity(entity.id.value, out var config))
        {
            Log.Info("Object removed " + (entity.hasId ? entity.id.value : "without an id"));
            entity.Destroy();
            return;
        }
        // An update may have taken from its kind what the object was doing. The object itself stays.
        if (entity.hasGenerator && !config.hasGeneratorConfig)
            entity.RemoveGenerator();
        if (entity.hasTapCounter && !config.hasTapActionConfig)
            entity.RemoveTapCounter();
        if (entity.hasDuplicateObject && !config.hasDuplicateObjectContainerConfig)
            entity.RemoveDuplicateObject();
        if (entity.hasChestTimer && !config.hasTimedChestConfig)
            entity.RemoveChestTimer();
        entity.isUnlockedChest &= config.hasTimedChestConfig;
        if (!hasBackpack)
            entity.isInObjectStorage = false;
        if (config.FindNext() == null)
            entity.isDeadObject = false;
        if (entity is { hasGridElement: true, gridElement: var place } && !gameContext.Board!.IsEmpty(EntityGrid.OBJECTS, place.position, place.size))
            crowdedOut.Add(entity);
        else
            entityService.CreatePersistedCampObject(entity);
    });

    /// <summary>Each takes the nearest free cell. That is known only when all others stand, and the tiles lie under them.</summary>
    public void RestoreCrowdedOut() => crowdedOut.RestoreAll(entity => entityService.CreatePersistedCampObject(entity));
}
