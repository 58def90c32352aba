namespace Quorvel.Pinegrove;

public static class IAPExtensions
{
    /// <summary>What the shop shows on this stage and has not sold out. Packs are there only for their time.</summary>
    public static IEnumerable<ConfigEntity> FindWares(PlayerContext player, string? stageId) => ConfigManager.GetConfigEntities(ConfigMatcher.ShopProductConfig).Where(product =>
        product.shopProductConfig is { showInShop: true } shop && (string.IsNullOrEmpty(shop.stageId) || shop.stageId == stageId)
        && (product.hasTimedShopProductConfig ? product.FindPack(player) != null : !product.IsSoldOut(player.playerDataEntity!)));

    extension(ConfigEntity product)
    {
        /// <summary>Id under which the platform's store knows the product.</summary>
        public string? GetBundleID() => product.iAPConfig.androidBundleId;

        public PlayerEntity? FindPack(PlayerContext player) => player.GetEntityWithSpecialPack(product.id.value);
    }
}
