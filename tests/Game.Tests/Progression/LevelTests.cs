using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class LevelTests : IDisposable
{
    private readonly GameDriver game = new();

    public LevelTests()
    {
        ConfigManager.LoadJSON("""
            {
              "reward_1": { "Info": { "description": "Two oaks." }, "ActionConfig": { "actionType": "AddCurrency", "actionData": { "id": "gold", "amount": 10 } } },
              "reward_2": { "ActionConfig": { "condition": "HasCurrency('gem', 1000)", "actionType": "AddCurrency", "actionData": { "id": "gold", "amount": 100 } } }
            }
            """);
        ConfigManager.GetConfigEntity("player_level_config")!.ReplacePlayerLevelConfig([10, 20], ["reward_1", "reward_2"]);
        GameServices.Wallet.SetCurrency("gold", 0);
    }

    private static PlayerEntity Player => GameDriver.Contexts.player.playerDataEntity!;

    private static double Gold => GameServices.Wallet.GetCurrency("gold");

    public void Dispose() => game.Dispose();

    [Fact]
    public void Surplus_experience_carries_over_and_no_reward_is_lost()
    {
        PlayerLevelSystem.AddXp(35);

        LevelUp();
        Assert.Equal((2, 25, 10.0), (Player.playerLevel.value, Player.xp.point, Gold));

        // The second reward has a condition that does not hold yet.
        LevelUp();
        LevelUp();
        Assert.Equal((3, 5, 10.0), (Player.playerLevel.value, Player.xp.point, Gold));
        Assert.Equal(20, PlayerLevelSystem.GetRequiredXpToLevelUp(9));

        GameServices.Wallet.SetCurrency("gem", 1000);
        PlayerLevelSystem.GivePostponedLevelUpRewards();
        game.Run(0.1f);
        Assert.Equal(110, Gold);
        Assert.False(Player.hasLevelUpRewards);
    }

    [Fact]
    public void A_reward_earned_elsewhere_waits_for_the_return()
    {
        PlayerLevelSystem.AddXp(10);
        Enter("lantern_night");
        LevelUp();
        Assert.Equal((2, 0.0), (Player.playerLevel.value, Gold));

        Enter(Constants.Game.CAMP_STAGE);
        Assert.Equal(10, Gold);
    }

    [Fact]
    public void A_game_that_ends_in_the_frame_of_the_reward_keeps_it()
    {
        PlayerLevelSystem.AddXp(10);
        Player.isLevelUpCmd = true;
        game.Step();

        game.Restart(enterCamp: false);
        game.EnterCamp();

        Assert.Equal((2, 10.0), (Player.playerLevel.value, Gold));
    }

    [Fact]
    public void The_popup_comes_back_after_the_feast_while_there_is_another_level_to_take()
    {
        PlayerLevelSystem.AddXp(35);
        UIManager.Instance!.ShowPopup(UIIDs.Popups.LEVEL_UP);
        game.Run(1);
        var button = UIManager.Instance.SceneObject.GetAllInChildren<LevelUpPopup>().Single().levelUpButton.Button;

        button.Click();
        game.Run(1);
        Assert.Equal([UIIDs.Popups.CONVERSATION_REWARD], UIManager.Instance.GetActivePopups());
        UIManager.Instance.HidePopup(UIIDs.Popups.CONVERSATION_REWARD);
        game.Run(1);
        Assert.Equal([UIIDs.Popups.LEVEL_UP], UIManager.Instance.GetActivePopups());

        button.Click();
        game.Run(1);
        Assert.Equal([UIIDs.Popups.CONVERSATION_REWARD], UIManager.Instance.GetActivePopups());
        Assert.Equal(3, Player.playerLevel.value);
    }

    [Fact]
    public void Points_that_arrive_under_the_open_window_count()
    {
        UIManager.Instance!.ShowPopup(UIIDs.Popups.LEVEL_UP);
        game.Run(0.5f);
        PlayerLevelSystem.AddXp(10);
        game.Run(1);
        Assert.True(UIManager.Instance.SceneObject.GetInChildren<LevelUpPopup>()!.levelUpButton.Button.Interactable);
    }

    private void Enter(string stage)
    {
        StageGameStateSystem.ChangeStage(stage);
        game.RunUntil(() => GameDriver.Contexts.game is { hasStage: true } context && context.stage.id == stage && game.IsInCamp, stage);
        game.Run(0.1f);
    }

    private void LevelUp()
    {
        Player.isLevelUpCmd = true;
        game.Run(0.1f);
    }
}
