namespace Quorvel.Pinegrove;

public static class IAPExtensions
{
    /// Id under which the platform's store knows the product.
    public static string? GetBundleID(this ConfigEntity product) => product.iAPConfig.androidBundleId;
}
