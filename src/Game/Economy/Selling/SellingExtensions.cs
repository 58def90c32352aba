namespace Quorvel.Pinegrove;

public static class SellingExtensions
{
    /// <summary>Objects that no currency is paid for stay with the player.</summary>
    public static bool IsSellable(this ConfigEntity record) =>
        record.hasObjectConfig && !string.IsNullOrEmpty(record.objectConfig.sellCostCurrency);
}
