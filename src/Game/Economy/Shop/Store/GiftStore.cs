using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>The store that comes with the game. It shows prices and charges nothing, and says so before it gives anything.</summary>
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

    public void Purchase(string productId) => UIManager.Instance!.ShowPopup(UIIDs.Popups.GENERIC, new GenericPopupProperties
    {
        title = ShopManager.FindProduct(productId)?.info.name,
        description = $"The tag says {GetPrice(productId)}. It is just for show: nothing is charged.",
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
        var purchase = new StorePurchase(Guid.NewGuid().ToString("N"), productId);
        Unconfirmed = [.. Unconfirmed, purchase];
        PurchaseCompleted?.Invoke(purchase);
    }
}
