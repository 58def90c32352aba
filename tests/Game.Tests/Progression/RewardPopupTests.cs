using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class RewardPopupTests
{
    private static UIManager Ui => UIManager.Instance!;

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
