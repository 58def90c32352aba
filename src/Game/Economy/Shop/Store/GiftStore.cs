using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>
/// The store that comes with the game. It takes no money, and every tag in it says so. Each product is there once a day: if
/// gems were endless, nothing in the game would have a price.
/// </summary>
public sealed class GiftStore : IStore
{
    public const string Price = "FREE";

    private bool isOpen;

    public event Action? Initialized;

    public event Action<StorePurchase>? PurchaseCompleted;

    /// <summary>On the disk as soon as the player has asked for it.</summary>
    private static List<StorePurchase> Unconfirmed
    {
        get => QVJson.Deserialize<List<StorePurchase>>(AppServices.DB.GetString(Constants.DBKeys.STORE_PURCHASES, null) is { Length: > 0 } saved ? saved : "[]")!;
        set => AppServices.DB.SetString(Constants.DBKeys.STORE_PURCHASES, QVJson.Serialize(value), flush: true);
    }

    public void Open()
    {
        isOpen = true;
        Initialized?.Invoke();
        foreach (var purchase in Unconfirmed)
            PurchaseCompleted?.Invoke(purchase);
    }

    public string? GetPrice(string productId) => isOpen ? Price : null;

    /// <summary>A new day begins at the player's midnight.</summary>
    public DateTime? GetReturn(string productId)
    {
        if (ShopManager.FindProduct(productId) is not { } product
            || Contexts.sharedInstance.player.playerDataEntity?.GetLastPurchase(product.id.value) is not { } last)
            return null;
        var today = Time.UtcNow.ToLocalTime().Date;
        return last.ToLocalTime().Date == today ? today.AddDays(1).ToUniversalTime() : null;
    }

    public void Purchase(string productId)
    {
        // Two quick taps, or one that is still on its way.
        if (GetReturn(productId) != null || Unconfirmed.Exists(other => other.ProductId == productId))
            return;
        var purchase = new StorePurchase(Guid.NewGuid().ToString("N"), productId);
        Unconfirmed = [.. Unconfirmed, purchase];
        PurchaseCompleted?.Invoke(purchase);
    }

    public void Confirm(StorePurchase purchase) => Unconfirmed = [.. Unconfirmed.Where(other => other != purchase)];
}
