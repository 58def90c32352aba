namespace Quorvel.Pinegrove;

public static class IAPExtensions
{
    /// <summary>Id under which the platform's store knows the product.</summary>
    public static string? GetBundleID(this ConfigEntity product) => product.iAPConfig.androidBundleId;
}
