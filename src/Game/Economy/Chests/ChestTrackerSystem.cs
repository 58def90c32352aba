namespace Quorvel.Pinegrove;

/// <summary>Reports every chest that the player gets, also those that were found asleep and woken.</summary>
public sealed class ChestTrackerSystem(Contexts contexts) : IExecuteSystem
{
    private readonly ICollector<GameEntity>[] collectors =
    [
        contexts.game.CreateCollector(GameMatcher.AllOf(GameMatcher.CampObject, GameMatcher.NewObject).NoneOf(GameMatcher.DeadObject)),
        contexts.game.CreateCollector(GameMatcher.AllOf(GameMatcher.CampObject, GameMatcher.DeadObject).Removed()),
    ];

    public void Execute()
    {
        foreach (var collector in collectors)
        {
            if (collector.Count == 0)
                continue;
            foreach (var entity in collector.GetEntities())
                Track(entity);
            collector.Clear();
        }
    }

    private static void Track(GameEntity entity)
    {
        if (entity is { IsEnabled: true, isCampObject: true, isDestroyed: false, isDeadObject: false }
            && ConfigManager.GetConfigEntity(entity) is { hasTapActionConfig: true } config && config.HasTag("Chest"))
            AnalyticsUtils.SendChestEvent("get", entity);
    }
}
