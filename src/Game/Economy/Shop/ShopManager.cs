using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>
/// The game's side of the store. What was paid for is given and saved before the store hears that it was delivered, and its
/// id is saved with it: whenever the game ends in between, the player gets everything once.
/// </summary>
public sealed class ShopManager
{
    /// <summary>Row of the save: ids of purchases that it holds, but that the store may tell of again.</summary>
    private const string Delivered = "delivered_purchases";

    private readonly List<StorePurchase> waiting = [];
    private readonly Contexts contexts;
    private IStore store = null!;

    public ShopManager(Contexts contexts, IStore store)
    {
        this.contexts = contexts;
        Use(store);
    }

    /// <summary>The store knows its prices.</summary>
    public event Action? OnInitialized;

    /// <summary>Something was bought.</summary>
    public event Action? OnStoreUpdate;

    /// <summary>The first product that the store sells under this id.</summary>
    public static ConfigEntity? FindProduct(string storeProductId) =>
        ConfigManager.GetConfigEntities(ConfigMatcher.IAPConfig).FirstOrDefault(product => product.GetBundleID() == storeProductId);

    public void Open() => store.Open();

    internal void Use(IStore other)
    {
        store = other;
        store.Initialized += () => OnInitialized?.Invoke();
        store.PurchaseCompleted += waiting.Add;
    }

    /// <summary>Null while the store has no price for the product.</summary>
    public string? GetPriceString(string? storeProductId) => storeProductId == null ? null : store.GetPrice(storeProductId);

    /// <summary>Leads the player to the payment. The rest happens when the store says that it was made.</summary>
    public void Purchase(string storeProductId) => store.Purchase(storeProductId);

    /// <summary>Screens that sell something look again at what is left.</summary>
    public void TellOfPurchase() => OnStoreUpdate?.Invoke();

    /// <summary>Gives what was paid for, as soon as the save can hold all of it.</summary>
    public void DeliverPurchases()
    {
        if (waiting.Count > 0 && GameServices.Data.SavesEverything)
            Deliver(GameServices.Data);
    }

    private void Deliver(DataService data)
    {
        List<string> delivered = [];
        data.Read<List<string>>(Delivered, delivered.AddRange);
        var owed = waiting.Where(purchase => !delivered.Contains(purchase.Id)).ToArray();
        foreach (var purchase in owed)
        {
            // Noted first: a fault in what it gives must not give the rest again in every frame.
            delivered.Add(purchase.Id);
            data.DB.Set(Delivered, QVJson.Serialize(delivered), flush: false);
            PurchaseExtensions.Deliver(contexts, purchase.ProductId);
        }
        if (owed.Length > 0)
        {
            data.SaveAll();
            TellOfPurchase();
        }
        // A full disk delays the thanks to the store, not the goods.
        if (data.DB.HasUnwrittenChanges)
            return;
        foreach (var purchase in waiting)
            store.Confirm(purchase);
        waiting.Clear();
        data.DB.Delete(Delivered, flush: false);
    }
}
