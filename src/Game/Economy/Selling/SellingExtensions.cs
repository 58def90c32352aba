namespace Quorvel.Pinegrove;

public static class SellingExtensions
{
    /// Objects that no currency is paid for stay with the player.
    public static bool IsSellable(this ConfigEntity record) =>
        record.hasObjectConfig && !string.IsNullOrEmpty(record.objectConfig.sellCostCurrency);
}
