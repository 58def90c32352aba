using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Statistics that play itself asks for.</summary>
public static class MetricExtensions
{
    public static void IncreaseStagePlayCount(this PlayerEntity player, string stageId)
    {
        var counts = player.metrics.data.stagePlayCount ??= [];
        counts[stageId] = counts.GetValueOrDefault(stageId) + 1;
    }

    public static int GetStagePlayCount(this PlayerEntity player, string stageId) =>
        (player.metrics.data.stagePlayCount ??= []).GetValueOrDefault(stageId);

    /// <summary>Counts a bought product.</summary>
    public static void AddPurchasedItem(this PlayerEntity player, string id)
    {
        var products = player.metrics.data.purchasedStoreProducts ??= [];
        var product = products.TryGetValue(id, out var known) ? known : new() { gameId = id, dates = [] };
        product.amount++;
        (product.dates ??= []).Add(TimeUtils.GetCurrentDate());
        products[id] = product;
    }

    public static int GetPurchaseAmount(this PlayerEntity player, string id) =>
        player.metrics.data.purchasedStoreProducts?.GetValueOrDefault(id).amount ?? 0;

    public static DateTime? GetLastPurchase(this PlayerEntity player, string id) =>
        player.metrics.data.purchasedStoreProducts?.GetValueOrDefault(id).dates is [.., var last] ? last : null;

    /// <summary>Every pack that was ever on offer. None comes a second time.</summary>
    public static List<string> GetShowedSpecialPacks(this PlayerEntity player) => player.metrics.data.showedSpecialPacks ??= [];
}
