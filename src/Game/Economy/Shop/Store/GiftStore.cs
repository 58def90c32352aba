using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>
/// The store that comes with the game. It takes no money, and every tag in it says so. Each product is there once a day: if
/// gems were endless, nothing in the game would have a price.
/// </summary>
public sealed class GiftStore(PlayerContext player) : IStore
{
    public const string Price = "FREE", PriceOfTaken = "Tomorrow";

    private bool isOpen;

    public event Action? Initialized;

    public event Action<StorePurchase>? PurchaseCompleted;

    /// <summary>On the disk as soon as the player has asked for it.</summary>
    private static List<StorePurchase> Unconfirmed
    {
        get => AppServices.DB.GetRecord<List<StorePurchase>>(Constants.DBKeys.STORE_PURCHASES) ?? [];
        set => AppServices.DB.SetRecord(Constants.DBKeys.STORE_PURCHASES, value);
    }

    public void Open()
    {
        isOpen = true;
        Initialized?.Invoke();
        foreach (var purchase in Unconfirmed)
            PurchaseCompleted?.Invoke(purchase);
    }

    public string? GetPrice(string productId) => !isOpen ? null : IsTaken(productId) ? PriceOfTaken : Price;

    public void Purchase(string productId)
    {
        // Two quick taps, or one that is still on its way.
        if (IsTaken(productId))
        {
            FloatingTextManager.Instance.Answer("One a day. More tomorrow.", Input.Pointer);
            return;
        }
        if (Unconfirmed.Exists(other => other.ProductId == productId))
            return;
        var purchase = new StorePurchase(Guid.NewGuid().ToString("N"), productId);
        Unconfirmed = [.. Unconfirmed, purchase];
        PurchaseCompleted?.Invoke(purchase);
    }

    public void Confirm(StorePurchase purchase) => Unconfirmed = [.. Unconfirmed.Where(other => other != purchase)];

    /// <summary>A new day begins at the player's midnight. The vault is filled by playing, and may be emptied whenever it is open.</summary>
    private bool IsTaken(string productId) =>
        ShopManager.FindProduct(productId) is { } product && product.id.value != Constants.Shop.GOLD_VAULT
        && player.playerDataEntity?.GetLastPurchase(product.id.value) is { } last
        && last.ToLocalTime().Date == Time.UtcNow.ToLocalTime().Date;
}
