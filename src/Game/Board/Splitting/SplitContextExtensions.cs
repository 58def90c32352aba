namespace Quorvel.Pinegrove;

public static class SplitContextExtensions
{
    /// <summary>Whether the object can be split: it has a price for it and comes out of a merge.</summary>
    public static bool IsSplittable(this GameEntity entity) => ConfigManager.GetConfigEntity(entity)?.IsSplittable() == true;

    public static bool IsSplittable(this ConfigEntity config) =>
        config is { hasSplitConfig: true, hasSplitResultConfig: true } && !string.IsNullOrEmpty(config.splitConfig.splitCostCurrency);
}
