namespace Quorvel.Pinegrove;

/// <summary>Gives what the picked card hides, and begins to wait for tomorrow.</summary>
public sealed class SelectDailyBonusSystem(Contexts contexts) : ReactiveSystem<PlayerEntity>(contexts.player, PlayerMatcher.SelectDailyBonus)
{
    private readonly ActionContext actionContext = contexts.action;

    protected override void Execute(List<PlayerEntity> entities)
    {
        foreach (var player in entities)
        {
            var (index, place) = (player.selectDailyBonus.index, player.selectDailyBonus.position);
            player.RemoveSelectDailyBonus();
            if (player is not { hasDailyBonus: true, dailyBonus: { isReady: true, rewards: { } rewards } } || index < 0 || index >= rewards.Count)
                continue;
            var reward = rewards[index];
            var action = ConfigManager.GetConfigEntity(reward)!.dailyBonusRewardConfig.rewardAction;
            actionContext.ExecuteAction(action, new() { activatePosition = place, source = "daily_bonus" });
            player.ReplaceDailyBonus(Constants.Game.DAILY_REWARD_DURATION, false, null, index);
            Report(reward, action);
        }
    }

    private static void Report(string reward, string action)
    {
        var content = ActionExtensions.GetActionContent(action);
        var (currency, amount) = content.Count > 0 ? content.GetAt(0) : new("", -1);
        AnalyticsUtils.SendDailyRewardEvent(Constants.Analytics.PICK_STEP, reward, currency, (int)amount);
    }
}
