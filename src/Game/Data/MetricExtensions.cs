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
        player.metrics.data.stagePlayCount?.GetValueOrDefault(stageId) ?? 0;
}
