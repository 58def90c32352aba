namespace Quorvel.Pinegrove;

/// <summary>Sells one piece of what is on offer. It waits with the other new things until there is room.</summary>
public sealed class BuyObjectFromOfferSystem(Contexts contexts)
    : ReactiveSystem<PlayerEntity>(contexts.player, PlayerMatcher.BuyObjectFromOffer)
{
    private readonly ActionContext actionContext = contexts.action;
    private readonly PlayerContext playerContext = contexts.player;

    protected override void Execute(List<PlayerEntity> entities)
    {
        foreach (var request in entities)
        {
            Buy(request.buyObjectFromOffer.id);
            request.Destroy();
        }
    }

    private void Buy(string id)
    {
        if (!playerContext.hasShopObjectOffer || playerContext.shopObjectOffer.content is not { } content
            || content.GetValueOrDefault(id) <= 0 || ConfigManager.GetConfigEntity(id) is not { hasObjectBuyConfig: true } record)
            return;
        var price = record.objectBuyConfig;
        if (!GameServices.Wallet.TryPay(price.currency, price.currencyAmount, "shop_purchase", id))
            return;
        content[id]--;
        playerContext.ReplaceShopObjectOffer(content);
        var delivery = actionContext.CreateEntity();
        delivery.AddSpawnObjects(new() { [id] = 1 }, newDead: false, newIncomingItem: true);
        delivery.AddActionInfo(new() { source = ActionSource.Shop });
    }
}
