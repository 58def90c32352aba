namespace Quorvel.Pinegrove;

/// <summary>How far the player has come on the reward track of a live event.</summary>
public static class GameEventHelper
{
    public static int GetPoints(this PlayerEntity gameEvent) => gameEvent.hasEventProgression ? gameEvent.eventProgression.value : 0;

    /// <summary>The last tier reached, or -1.</summary>
    /// <param name="currentEventPoints">What is left for the next tier.</param>
    public static int GetLastCompletedRewardIndex(PlayerEntity gameEvent, out int currentEventPoints)
    {
        currentEventPoints = gameEvent.GetPoints();
        var tier = -1;
        foreach (var reward in GetRewards(gameEvent))
        {
            if (reward.requirement > currentEventPoints)
                break;
            currentEventPoints -= reward.requirement;
            tier++;
        }
        return tier;
    }

    /// <summary>The actions of the tiers reached, in the order of the track.</summary>
    public static List<string> GetCompletedRewards(PlayerEntity gameEvent) =>
        [.. GetRewards(gameEvent).Take(GetLastCompletedRewardIndex(gameEvent, out _) + 1).Select(static reward => reward.actionId)];

    /// <summary>Whether the player has reached any tier.</summary>
    public static bool HasGifts(this PlayerEntity gameEvent) => GetLastCompletedRewardIndex(gameEvent, out _) >= 0;

    /// <summary>The actions of the tiers missed, in the order of the track.</summary>
    public static List<string> GetUncompletedRewards(PlayerEntity gameEvent) =>
        [.. GetMissed(gameEvent).Select(static reward => reward.actionId)];

    /// <summary>What all missed tiers cost together.</summary>
    public static int GetUncompletedRewardGemCost(PlayerEntity gameEvent) => GetMissed(gameEvent).Sum(static reward => reward.buyGemCost);

    /// <summary>Asks for the rewards, once: buttons can be pressed twice in a frame.</summary>
    /// <param name="all">Also those that were missed, for their price.</param>
    public static void Claim(this PlayerEntity gameEvent, bool all)
    {
        if (!gameEvent.hasClaimEventRewards)
            gameEvent.AddClaimEventRewards(all);
    }

    private static IEnumerable<EventConfigComponent.RewardData> GetMissed(PlayerEntity gameEvent) =>
        GetRewards(gameEvent).Skip(GetLastCompletedRewardIndex(gameEvent, out _) + 1);

    private static EventConfigComponent.RewardData[] GetRewards(PlayerEntity gameEvent) =>
        ConfigManager.GetConfigEntity(gameEvent.gameEvent.eventId)!.eventConfig.rewards;
}
