namespace Quorvel.Pinegrove;

/// <summary>What it costs to open a bubble.</summary>
public static class DupeContextExtensions
{
    private const int UsualCost = 20;

    public static string GetDupeUnlockCurrency(this GameEntity bubble) =>
        string.IsNullOrEmpty(bubble.duplicateObject.currency) ? Constants.Currencies.GEM : bubble.duplicateObject.currency;

    /// <summary>The object inside sets the price.</summary>
    public static int GetDupeUnlockCost(this GameEntity bubble) =>
        ConfigManager.GetConfigEntity(bubble.duplicateObject.objectId) is { hasDuplicateObjectConfig: true } record
        && record.duplicateObjectConfig.costs.TryGetValue(bubble.GetDupeUnlockCurrency(), out var cost) ? cost : UsualCost;
}
