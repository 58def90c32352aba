namespace Quorvel.Pinegrove;

/// <summary>The one way to sell something: buttons ask first, and whatever takes the money tells what it was for.</summary>
public static class PaymentExtensions
{
    /// <summary>Whether a button may go on. A player who holds too little is shown the shop instead.</summary>
    public static bool CanPayOrShop(this WalletService wallet, string currency, double amount)
    {
        if (wallet.CanAfford(currency, amount))
            return true;
        UIManager.Instance!.ShowPopup(UIIDs.Popups.SHOP);
        return false;
    }

    /// <summary>Takes the price if the player can afford it, and tells whether the goods may be handed over.</summary>
    public static bool TryPay(this WalletService wallet, string currency, double amount, string source, string? itemId = null)
    {
        if (!wallet.CanAfford(currency, amount))
            return false;
        wallet.Pay(currency, amount, source, itemId);
        return true;
    }

    /// <summary>
    /// Takes a price that the player can afford, and records the purchase under its source, like "clear_fog", and the bought
    /// or used object, if it is one. Where payment comes first, use <see cref="TryPay"/>: this one never refuses.
    /// </summary>
    public static void Pay(this WalletService wallet, string currency, double amount, string source, string? itemId = null)
    {
        wallet.SpendCurrency(currency, amount);
        if (amount > 0 && Constants.Audio.GetCurrencySound(currency) is { } sound)
            AppServices.Audio.PlayEffect(sound);
        AnalyticsUtils.SendEconSpendEvent(currency, source, amount, itemId);
    }
}
