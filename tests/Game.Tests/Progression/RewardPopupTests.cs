using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class RewardPopupTests
{
    private static UIManager Ui => UIManager.Instance!;

    /// <summary>Given at once, so that nothing can be lost, and seen when the chest is unpacked.</summary>
    [Fact]
    public void Coins_are_counted_and_things_seen_only_when_they_have_left_the_chest()
    {
        using var game = new GameDriver();
        var counter = Ui.SceneObject.GetInChildren<CurrencyPanel>()!.coinText;
        var before = GameServices.Wallet.GetCurrency("gold");
        var homes = Homes().ToHashSet();
        GameDriver.Contexts.action.ExecuteAction("reward_talk_fire_4", new() { source = "conversation" });
        Ui.ShowPopup(UIIDs.Popups.CONVERSATION_REWARD, new ConversationRewardPopupProperties { rewards = ActionExtensions.GetActionContent("reward_talk_fire_4") });
        var popup = Ui.SceneObject.GetAllInChildren<ConversationRewardPopup>().Single();
        game.RunUntil(() => popup.CurrentState == ConversationRewardPopup.State.WaitingToOpen, "the chest");

        var home = Assert.Single(Homes(), home => !homes.Contains(home));
        Assert.Equal(before + 20, GameServices.Wallet.GetCurrency("gold"));
        Assert.Equal(($"{before}", false), (counter.Text, home.view.controller.sceneObject.ActiveSelf));

        popup.OnClicked();
        game.RunUntil(() => popup.CurrentState == ConversationRewardPopup.State.WaitingToCollect, "its content");
        popup.OnClicked();
        var counted = new HashSet<string>();
        for (var i = 0; i < 240; i++)
        {
            game.Step();
            counted.Add(counter.Text);
        }
        Assert.InRange(counted.Count, 5, 21);
        Assert.Equal(($"{before + 20}", true), (counter.Text, home.view.controller.sceneObject.ActiveSelf));

        static IEnumerable<GameEntity> Homes() => GameDriver.Contexts.game.GetEntitiesWithId("home_1");
    }

    [Fact]
    public void A_chest_waits_for_two_taps_and_tells_once_that_it_is_gone()
    {
        using var game = new GameDriver();
        var closings = new List<string>();
        Show("first");
        game.Run(0.3f);
        // Another reward comes before the first has been unpacked.
        Show("second");
        Assert.Equal(["first"], closings);

        var popup = Ui.SceneObject.GetAllInChildren<ConversationRewardPopup>().Single();
        popup.OnClicked();
        Assert.Equal(ConversationRewardPopup.State.ShowingBox, popup.CurrentState);
        foreach (var state in new[] { ConversationRewardPopup.State.WaitingToOpen, ConversationRewardPopup.State.WaitingToCollect })
        {
            game.RunUntil(() => popup.CurrentState == state, $"{state}");
            popup.OnClicked();
            popup.OnClicked();
        }
        game.Run(2);

        Assert.False(Ui.IsActive(UIIDs.Popups.CONVERSATION_REWARD));
        Assert.Equal(["first", "second"], closings);
        Assert.Empty(game.Faults);

        void Show(string name) => Ui.ShowPopup(UIIDs.Popups.CONVERSATION_REWARD, new ConversationRewardPopupProperties
        {
            rewards = new() { ["gold"] = 5, ["chest_1"] = 1 },
            onClose = () => closings.Add(name),
        });
    }
}
