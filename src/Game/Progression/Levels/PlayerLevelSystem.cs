namespace Quorvel.Pinegrove;

/// <summary>Takes the player up a level on request, when the experience is there, and pays the level's reward.</summary>
public sealed class PlayerLevelSystem(Contexts contexts, UIManager screens) : ReactiveSystem<PlayerEntity>(contexts.player, PlayerMatcher.LevelUpCmd)
{
    private static PlayerLevelConfig Levels => ConfigManager.GetConfigEntity("player_level_config")!.playerLevelConfig;

    private static PlayerEntity Player => Contexts.sharedInstance.player.playerDataEntity!;

    /// <summary>Levels beyond the table ask for and give the same as its last one.</summary>
    public static int GetRequiredXpToLevelUp(int level) => Levels.requiredXp[GetRow(level)];

    public static string GetLevelUpAction(int level) => Levels.rewardAction[GetRow(level)];

    /// <summary>What a level brings besides its rewards; most bring nothing else.</summary>
    public static string GetNews(int level) =>
        ConfigManager.GetConfigEntity(GetLevelUpAction(level - 1)) is { hasInfo: true } reward ? reward.info.description ?? "" : "";

    public static bool CanLevelUp() => Player.xp.point >= GetRequiredXpToLevelUp(Player.playerLevel.value);

    /// <summary>Pays the reward for leaving a level and tells what it is. Away from the home camp it waits for the player's return.</summary>
    public static OrderedDictionary<string, double> ExecuteLevelUpAction(int level)
    {
        var id = GetLevelUpAction(level);
        if (!Contexts.sharedInstance.game.IsInCamp || !TryPay(id))
            Postpone(id);
        return ActionExtensions.GetActionContent(id);
    }

    /// <summary>Pays what the player has earned elsewhere, in the home camp. What cannot be given yet goes on waiting.</summary>
    public static void GivePostponedLevelUpRewards()
    {
        if (!Player.hasLevelUpRewards)
            return;
        var waiting = Player.levelUpRewards.actionIds;
        waiting.RemoveAll(TryPay);
        if (waiting.Count == 0)
            Player.RemoveLevelUpRewards();
    }

    public static void AddXp(int xp) => Player.ReplaceXp(Player.xp.point + xp);

    protected override bool Filter(PlayerEntity entity) => true;

    protected override void Execute(List<PlayerEntity> entities)
    {
        var player = Player;
        player.isLevelUpCmd = false;
        var (level, missing) = (player.playerLevel.value, GetRequiredXpToLevelUp(player.playerLevel.value) - player.xp.point);
        if (missing > 0)
            return;

        var rewards = ExecuteLevelUpAction(level);
        AnalyticsUtils.SendLevelUpEvent(level + 1);
        player.ReplacePlayerLevel(level + 1);
        player.ReplaceXp(-missing);
        screens.ShowPopup(UIIDs.Popups.CONVERSATION_REWARD, new ConversationRewardPopupProperties
        {
            rewards = rewards,
            sendRewardsToCamp = !contexts.game.IsInCamp,
        });
        TutorialEvents.OnLevelUp.Dispatch(new Dictionary<string, object?> { ["level"] = level + 1 });
    }

    private static int GetRow(int level) => Math.Min(level, Levels.requiredXp.Length) - 1;

    private static bool TryPay(string id) => Contexts.sharedInstance.action.ExecuteAction(id, new() { source = "level_up" });

    private static void Postpone(string id)
    {
        if (Player.hasLevelUpRewards)
            Player.levelUpRewards.actionIds.Add(id);
        else
            Player.AddLevelUpRewards([id]);
    }
}
