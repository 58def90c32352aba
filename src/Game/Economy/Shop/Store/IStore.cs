namespace Quorvel.Pinegrove;

/// <summary>
/// Where the player pays for products, by the ids that the store knows them under. Whoever puts a real one in its place
/// raises <see cref="PurchaseCompleted"/> only for a payment that has been checked.
/// </summary>
public interface IStore
{
    /// <summary>The prices are known now.</summary>
    event Action? Initialized;

    /// <summary>
    /// A product was paid for, and is owed to the player. It is told again when the game starts the next time, until it is
    /// confirmed.
    /// </summary>
    event Action<StorePurchase>? PurchaseCompleted;

    /// <summary>Begins to tell of purchases, with those that were never confirmed.</summary>
    void Open();

    /// <summary>The price as the player reads it; null while it is unknown.</summary>
    string? GetPrice(string productId);

    /// <summary>Leads the player to the payment.</summary>
    void Purchase(string productId);

    /// <summary>The player has the product, for good. The store may forget the purchase.</summary>
    void Confirm(StorePurchase purchase);
}

/// <summary>One payment. No other has the same id.</summary>
public readonly record struct StorePurchase(string Id, string ProductId);
