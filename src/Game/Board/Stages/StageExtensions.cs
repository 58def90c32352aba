namespace Quorvel.Pinegrove;

/// <summary>The lands that the player has opened, stage by stage.</summary>
public static class StageExtensions
{
    /// <summary>The stage's own record, made when there is none yet.</summary>
    public static UnlockedLandsComponent.StageData GetUnlockedLands(this PlayerEntity player, string stageId)
    {
        var stages = player.unlockedLands.stages;
        if (!stages.TryGetValue(stageId, out var lands))
            stages.Add(stageId, lands = new UnlockedLandsComponent.StageData());
        lands.unlockedIndices ??= [];
        lands.unlockedPremiumIndices ??= [];
        return lands;
    }

    /// <summary>The last land that was opened in play, not bought; 0 before the first.</summary>
    public static int GetLastUnlockedFogIndex(this PlayerContext context, string stageId)
    {
        var lands = context.playerDataEntity!.GetUnlockedLands(stageId);
        return lands.unlockedIndices.Except(lands.unlockedPremiumIndices).Append(0).Max();
    }
}
