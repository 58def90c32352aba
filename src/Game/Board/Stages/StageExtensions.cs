namespace Quorvel.Pinegrove;

/// <summary>Where the player is, and the lands opened so far, stage by stage.</summary>
public static class StageExtensions
{
    extension(GameContext game)
    {
        internal bool IsInCamp => game.stageEntity is { isCamp: true };

        /// <summary>On the stage of a live event. Between stages the player is neither there nor at home.</summary>
        internal bool IsAway => game.stageEntity is { isCamp: false };
    }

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
