using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>
/// Reads and changes what the player holds; prices are paid by <see cref="PaymentExtensions"/>. Whoever listens to the
/// currencies hears of every change; unknown currencies are reported.
/// </summary>
public sealed class WalletService(PlayerContext playerContext)
{
    /// <summary>Adds as much as fits under the limit. Quests count the whole amount.</summary>
    public void AddCurrency(string id, double amount)
    {
        var (dict, limits) = (playerContext.currency.dict, playerContext.currency.limits);
        if (!dict.ContainsKey(id))
            ReportMissing(id, " not found. (AddCurrency)");
        var sum = dict.GetValueOrDefault(id) + amount;
        dict[id] = limits.TryGetValue(id, out var limit) && limit > 0 ? Math.Min(sum, limit) : sum;
        playerContext.CreateEntity().AddCurrencyAdded(id, amount);
        Publish();
    }

    /// <summary>Takes the amount, down to nothing. While a booster runs, energy costs nothing and the uses are counted.</summary>
    public void SpendCurrency(string id, double amount)
    {
        if (IsEnergyFree(id))
        {
            playerContext.currencyEntity!.energyBooster.usageAmount++;
            return;
        }
        var dict = playerContext.currency.dict;
        if (!dict.TryGetValue(id, out var held))
        {
            ReportMissing(id, " not found (SpendCurrency)");
            return;
        }
        dict[id] = Math.Max(held - amount, 0);
        Publish();
    }

    /// <summary>Takes several amounts. Nothing uses it yet.</summary>
    public void SpendCurrencies(IReadOnlyDictionary<string, double> costs)
    {
        foreach (var (id, amount) in costs)
            SpendCurrency(id, amount);
    }

    /// <summary>Adds a gain or spends a loss. Nothing uses it yet.</summary>
    public void ChangeCurrency(string id, double delta)
    {
        if (delta > 0)
            AddCurrency(id, delta);
        else
            SpendCurrency(id, -delta);
    }

    public bool CanAfford(string id, double amount)
    {
        if (IsEnergyFree(id))
            return true;
        if (playerContext.currency.dict.TryGetValue(id, out var held))
            return amount <= held;
        ReportMissing(id, " not found (CanAfford)");
        return false;
    }

    /// <summary>Whether the player holds all of these amounts. Nothing uses it yet.</summary>
    public bool CanAfford(IReadOnlyDictionary<string, double> costs) => costs.All(cost => CanAfford(cost.Key, cost.Value));

    public double GetCurrency(string id)
    {
        if (playerContext.currency.dict.TryGetValue(id, out var held))
            return held;
        ReportMissing(id, " not found (GetCurrency)");
        return 0;
    }

    /// <summary>Sets the amount, also above the limit. Nothing uses it yet.</summary>
    public void SetCurrency(string id, double amount)
    {
        var dict = playerContext.currency.dict;
        if (!dict.ContainsKey(id))
            ReportMissing(id, " not found (SetCurrency)");
        dict[id] = Math.Max(amount, 0);
        Publish();
    }

    /// <summary>The upper limit, or -1 for a currency without one.</summary>
    public double GetCurrencyLimit(string id) => playerContext.currency.limits.GetValueOrDefault(id, -1);

    /// <summary><see cref="AddCurrency"/> adds no more than fits under this limit. Nothing uses it yet.</summary>
    public void SetCurrencyLimit(string id, double limit)
    {
        playerContext.currency.limits[id] = limit;
        Publish();
    }

    public bool IsStorageFull(string id) =>
        playerContext.currency.dict.TryGetValue(id, out var held) && playerContext.currency.limits.TryGetValue(id, out var limit) && held == limit;

    /// <summary>How much more fits; below zero when the player holds more than the limit.</summary>
    public double GetStorageEmptySpace(string id) => playerContext.currency.limits.TryGetValue(id, out var limit)
        ? limit - playerContext.currency.dict.GetValueOrDefault(id)
        : double.MaxValue;

    private bool IsEnergyFree(string id) =>
        id == Constants.Currencies.ENERGY && playerContext.currencyEntity is { hasEnergyBooster: true };

    private void Publish() => playerContext.ReplaceCurrency(playerContext.currency.dict, playerContext.currency.limits);

    private static void ReportMissing(string id, string suffix) =>
        ErrorReporting.RecordException("Id not found", "Currency " + id + suffix);
}
