namespace Quorvel.Pinegrove;

/// <summary>How far the player has come on the reward track of a live event.</summary>
public static class GameEventHelper
{
    /// <summary>The last tier reached, or -1.</summary>
    /// <param name="currentEventPoints">What is left for the next tier.</param>
    public static int GetLastCompletedRewardIndex(PlayerEntity gameEvent, out int currentEventPoints)
    {
        currentEventPoints = gameEvent.hasEventProgression ? gameEvent.eventProgression.value : 0;
        var tier = -1;
        foreach (var reward in ConfigManager.GetConfigEntity(gameEvent.gameEvent.eventId)!.eventConfig.rewards)
        {
            if (reward.requirement > currentEventPoints)
                break;
            currentEventPoints -= reward.requirement;
            tier++;
        }
        return tier;
    }
}
