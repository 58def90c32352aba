namespace Quorvel.Pinegrove;

/// <summary>Counts down to the next daily bonus, and then lays out its cards.</summary>
public sealed class DailyBonusTimeSystem(Contexts contexts) : IInitializeSystem, IExecuteSystem
{
    private readonly PlayerContext playerContext = contexts.player;

    public static void CompleteDailyBonusTimer()
    {
        if (Contexts.sharedInstance.player.playerDataEntity is { hasDailyBonus: true } player)
            player.dailyBonus.remainingTime = 0;
    }

    /// <summary>Draws the rewards behind the cards, each at most once, the heavier ones more often.</summary>
    public static List<string> GetRandomRewards()
    {
        var records = ConfigManager.GetConfigEntities(ConfigMatcher.DailyBonusRewardConfig);
        var ids = records.Select(static record => record.id.value).ToList();
        var weights = records.Select(static record => record.dailyBonusRewardConfig.weight).ToList();
        var rewards = new List<string>();
        while (rewards.Count < Constants.Game.DAILY_REWARD_OPTION_COUNT && ids.Count > 0)
        {
            var index = RandomUtils.GetWeightedRandomIndex(weights);
            rewards.Add(ids[index]);
            ids.RemoveAt(index);
            weights.RemoveAt(index);
        }
        return rewards;
    }

    /// <summary>Cards of an older version may hide what no longer exists; they are laid out anew.</summary>
    public void Initialize()
    {
        if (playerContext.playerDataEntity is { hasDailyBonus: true, dailyBonus: { isReady: true } bonus } player
            && (bonus.rewards is not { Count: > 0 } || !bonus.rewards.TrueForAll(ConfigManager.ConfigEntityExists)))
            player.ReplaceDailyBonus(0, false, null, -1);
    }

    public void Execute()
    {
        if (playerContext.playerDataEntity is not { hasDailyBonus: true, dailyBonus: { isReady: false } bonus } player)
            return;
        var isNewSecond = GameServices.TimeService.FrameTime.CountDown(ref bonus.remainingTime);
        if (bonus.remainingTime <= 0)
        {
            player.ReplaceDailyBonus(0, true, GetRandomRewards(), -1);
            AnalyticsUtils.SendDailyRewardEvent(Constants.Analytics.VISIBLE_STEP, null, null, -1);
        }
        else if (isNewSecond)
        {
            player.ReplaceDailyBonus(bonus.remainingTime, false, null, -1);
        }
    }
}
