namespace Quorvel.Pinegrove;

public static class ObjectStorageExtensions
{
    /// <summary>Price of the next place in the storage. Without a currency there is none to buy.</summary>
    public static (int amount, string? currency) GetNextStorageSpaceCost()
    {
        var size = Contexts.sharedInstance.player.playerDataEntity!.objectStorageSize.size;
        var prices = ConfigManager.GetConfigEntity(Constants.Game.OBJECT_STORAGE_CONFIG)!.objectStorageConfig;
        return size < prices.StorageSize ? (prices.cost[size], prices.currency[size]) : (0, null);
    }
}
