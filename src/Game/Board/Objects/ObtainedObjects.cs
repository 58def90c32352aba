namespace Quorvel.Pinegrove;

/// <summary>Gathers the objects that the player gets: those that come onto the board awake, and sleeping ones that are woken.</summary>
internal sealed class ObtainedObjects(Contexts contexts)
{
    private readonly ICollector<GameEntity>[] collectors =
    [
        contexts.game.CreateCollector(GameMatcher.AllOf(GameMatcher.CampObject, GameMatcher.NewObject).NoneOf(GameMatcher.DeadObject)),
        contexts.game.CreateCollector(GameMatcher.AllOf(GameMatcher.CampObject, GameMatcher.DeadObject).Removed()),
    ];

    /// <summary>All objects that have come since the last call and are still there.</summary>
    public IEnumerable<GameEntity> Take() => Array.TrueForAll(collectors, static collector => collector.Count == 0) ? [] : TakeAll();

    private IEnumerable<GameEntity> TakeAll()
    {
        foreach (var collector in collectors)
        {
            foreach (var entity in collector.GetEntities())
            {
                if (entity is { IsEnabled: true, isDestroyed: false, isDeadObject: false })
                    yield return entity;
            }
            collector.Clear();
        }
    }
}
