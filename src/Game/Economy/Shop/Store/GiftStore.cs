using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>
/// The store that comes with the game. It shows prices and charges nothing, and says so before it gives anything. Each product
/// is there once a day: if gems were endless, nothing in the game would have a price.
/// </summary>
public sealed class GiftStore : IStore
{
    private const string PriceList = "Data/StorePrices";

    private Dictionary<string, string> prices = [];

    public event Action? Initialized;

    public event Action<StorePurchase>? PurchaseCompleted;

    /// <summary>On the disk as soon as the player has agreed.</summary>
    private static List<StorePurchase> Unconfirmed
    {
        get => QVJson.Deserialize<List<StorePurchase>>(AppServices.DB.GetString(Constants.DBKeys.STORE_PURCHASES, null) is { Length: > 0 } saved ? saved : "[]")!;
        set => AppServices.DB.SetString(Constants.DBKeys.STORE_PURCHASES, QVJson.Serialize(value), flush: true);
    }

    public void Open()
    {
        prices = QVJson.Deserialize<Dictionary<string, string>>(Resources.LoadText(PriceList) ?? "{}")!;
        Initialized?.Invoke();
        foreach (var purchase in Unconfirmed)
            PurchaseCompleted?.Invoke(purchase);
    }

    public string? GetPrice(string productId) => prices.GetValueOrDefault(productId);

    /// <summary>A new day begins at the player's midnight.</summary>
    public DateTime? GetReturn(string productId)
    {
        if (ShopManager.FindProduct(productId) is not { } product
            || Contexts.sharedInstance.player.playerDataEntity?.GetLastPurchase(product.id.value) is not { } last)
            return null;
        var today = Time.UtcNow.ToLocalTime().Date;
        return last.ToLocalTime().Date == today ? today.AddDays(1).ToUniversalTime() : null;
    }

    public void Purchase(string productId) => UIManager.Instance!.ShowPopup(UIIDs.Popups.GENERIC, new GenericPopupProperties
    {
        title = ShopManager.FindProduct(productId)?.info.name,
        description = $"The tag says {GetPrice(productId)}. It is just for show: nothing is charged."
            + (ShopManager.FindProduct(productId)?.shopProductConfig.purchasableAmount == 1 ? "" : "\n\nThere is one for you every day."),
        showCloseButton = true,
        panelData = new PopupPanelData { overridePanels = true },
        buttons =
        [
            new ButtonData("Not now", ButtonColor.Blue, Close),
            new ButtonData("Take it", ButtonColor.Orange, () =>
            {
                Close();
                Complete(productId);
            }),
        ],
    });

    public void Confirm(StorePurchase purchase) => Unconfirmed = [.. Unconfirmed.Where(other => other != purchase)];

    private static void Close() => UIManager.Instance!.HidePopup(UIIDs.Popups.GENERIC);

    private void Complete(string productId)
    {
        // Two quick taps, or one that is still on its way.
        if (GetReturn(productId) != null || Unconfirmed.Exists(other => other.ProductId == productId))
            return;
        var purchase = new StorePurchase(Guid.NewGuid().ToString("N"), productId);
        Unconfirmed = [.. Unconfirmed, purchase];
        PurchaseCompleted?.Invoke(purchase);
    }
}
