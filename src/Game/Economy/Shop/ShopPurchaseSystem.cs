namespace Quorvel.Pinegrove;

/// <summary>Sells what the player has chosen in the shop: over the store's counter, or at once when it has no price there.</summary>
public sealed class ShopPurchaseSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game, GameMatcher.ShopPurchase)
{
    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            entity.isDestroyed = true;
            var product = entity.shopPurchase.configEntity;
            if (product.hasIAPConfig)
            {
                AnalyticsUtils.SendStoreFunnelEvent(product.shopProductConfig.analyticType ?? "", "itemClicked", product.id.value, "shop");
                GameServices.Shop.Purchase(product.GetBundleID()!);
            }
            else if (product.hasShopProductConfig && !product.IsSoldOut(contexts.player.playerDataEntity!))
            {
                Give(product);
                GameServices.Shop.TellOfPurchase();
            }
        }
    }

    private void Give(ConfigEntity product)
    {
        var player = contexts.player.playerDataEntity!;
        player.AddPurchasedItem(product.id.value);
        PurchaseExtensions.GiveRewards(contexts, product, WorldCamera.Main!.ScreenToWorld(Input.Pointer));
        var purchases = player.ingamePurchases.dict;
        purchases[product.id.value] = purchases.GetValueOrDefault(product.id.value) + 1;
    }
}
