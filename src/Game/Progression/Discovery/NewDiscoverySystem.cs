namespace Quorvel.Pinegrove;

/// <summary>Notes every kind of object that the player sees for the first time, and runs what its discovery brings.</summary>
public sealed class NewDiscoverySystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.CampObject).NoneOf(GameMatcher.DeadObject))
{
    private readonly PlayerContext playerContext = contexts.player;
    private readonly ActionContext actionContext = contexts.action;
    private readonly GameContext gameContext = contexts.game;

    protected override bool Filter(GameEntity entity) => entity is { isCampObject: true, isDeadObject: false } && gameContext.hasStage;

    protected override void Execute(List<GameEntity> entities)
    {
        var book = playerContext.playerDataEntity!.discoveryBook;
        foreach (var entity in entities)
        {
            if (!book.discoveredObjects.Contains(entity.id.value))
                Discover(entity, book);
        }
    }

    private void Discover(GameEntity entity, DiscoveryBookComponent book)
    {
        var id = entity.id.value;
        var config = ConfigManager.GetConfigEntity(id)!;
        if (config.hasObjectChain && !book.discoveredChains.Contains(config.objectChain.id))
            book.discoveredChains.Add(config.objectChain.id);
        book.discoveredObjects.Add(id);

        foreach (var action in config.hasDiscoverable ? config.discoverable.actions ?? [] : [])
            actionContext.ExecuteAction(action, new() { activator = entity, activatePosition = entity.hasPosition ? entity.position.value : default, source = "discovery" });
        if (config is { hasObjectConfig: true, hasInfo: true, hasObjectChain: true })
            AnalyticsUtils.SendDiscoverEvent(id);
        TutorialEvents.OnDiscovery.Dispatch(new Dictionary<string, object?> { ["id"] = id });
    }
}
