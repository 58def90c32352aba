using Quorvel.Pinegrove;

namespace Hollowmarch.Game.Tests;

/// <summary>A store where everything is paid for at once. It knows its prices when it has been opened.</summary>
internal sealed class Till : IStore
{
    private bool isOpen;

    public event Action? Initialized;

    public event Action<StorePurchase>? PurchaseCompleted;

    public List<StorePurchase> Unconfirmed { get; } = [];

    public void Open()
    {
        isOpen = true;
        Initialized?.Invoke();
    }

    public string? GetPrice(string productId) => isOpen ? "7 shells" : null;

    public void Purchase(string productId)
    {
        Unconfirmed.Add(new StorePurchase($"{Unconfirmed.Count}", productId));
        PurchaseCompleted?.Invoke(Unconfirmed[^1]);
    }

    public void Confirm(StorePurchase purchase) => Unconfirmed.Remove(purchase);
}
