namespace Quorvel.Pinegrove;

/// <summary>Draws what the shop offers: things that the player knows and could also make on this board.</summary>
public sealed class CreateShopObjectOfferSystem(Contexts contexts)
    : ReactiveSystem<PlayerEntity>(contexts.player, PlayerMatcher.CreateShopObjectOffer)
{
    private readonly ConfigContext configContext = contexts.config;
    private readonly GameContext gameContext = contexts.game;
    private readonly PlayerContext playerContext = contexts.player;
    private readonly IGroup<GameEntity> makers = contexts.game.GetGroup(GameMatcher.RequireEnergy);

    public OrderedDictionary<string, int> CreateOfferContent()
    {
        var known = playerContext.playerDataEntity!.discoveryBook.discoveredObjects;
        List<ConfigEntity> candidates = [.. FindChains().SelectMany(configContext.GetEntitiesWithObjectChain)
            .Where(record => record.hasObjectBuyConfig && known.Contains(record.id.value))];
        var content = new OrderedDictionary<string, int>();
        for (var left = ConfigManager.GetConfigEntity(gameContext.stage.id)!.stageConfig.shopObjectOfferObjectAmount; left > 0 && candidates.Count > 0; left--)
        {
            var index = RandomUtils.GetWeightedRandomIndex([.. candidates.Select(static record => (float)record.objectBuyConfig.weight)]);
            content[candidates[index].id.value] = candidates[index].objectBuyConfig.stock;
            candidates.RemoveAt(index);
        }
        return content;
    }

    protected override void Execute(List<PlayerEntity> entities)
    {
        if (playerContext.createShopObjectOfferEntity is not { } offer || !gameContext.hasStage)
            return;
        offer.AddShopObjectOfferTime(GeneralVariablesConfig.Instance.shopObjectOfferTime);
        offer.AddShopObjectOffer(CreateOfferContent());
        offer.isCreateShopObjectOffer = false;
    }

    private IEnumerable<string> FindChains() =>
        makers.GetEntities()
            .Select(ConfigManager.GetConfigEntity)
            .Where(static record => record is { hasTapActionConfig: true, tapActionConfig.tapAction: { Length: > 0 } })
            .SelectMany(static record => ActionExtensions.GetActionContent(record!.tapActionConfig.tapAction).Keys)
            .Select(static id => ConfigManager.GetConfigEntity(id))
            .Where(static record => record is { hasObjectChain: true })
            .Select(static record => record!.objectChain.id)
            .Distinct();
}
