using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class RewardPopupTests
{
    private static UIManager Ui => UIManager.Instance!;

    /// <summary>Given at once, so that nothing can be lost, but the chest is the first that a player sees of it.</summary>
    [Theory]
    [InlineData(720, 1560)]
    [InlineData(1600, 900)]
    public void A_chest_hides_the_counters_which_tell_afterwards_what_was_in_it(int width, int height)
    {
        using var game = new GameDriver(width: width, height: height);
        game.Run(0.5f);
        var counter = Ui.SceneObject.GetInChildren<CurrencyPanel>()!.coinButton.Rect;
        GameDriver.Contexts.action.ExecuteAction("reward_talk_fire_4", new() { source = "conversation" });
        Ui.ShowPopup(UIIDs.Popups.CONVERSATION_REWARD, new ConversationRewardPopupProperties { rewards = ActionExtensions.GetActionContent("reward_talk_fire_4") });
        game.Run(3);
        var popup = Ui.SceneObject.GetInChildren<ConversationRewardPopup>()!;
        Assert.Same(popup.button.SceneObject, ScreenRay.First(counter.LocalToScreen(counter.Rect.Center))!.SceneObject);
        Assert.False(IsTold());

        popup.OnClicked();
        game.RunUntil(() => popup.CurrentState == ConversationRewardPopup.State.WaitingToCollect, "its content");
        popup.OnClicked();
        game.RunUntil(IsTold, "the news of the counter");
        Assert.False(Ui.HasActivePopup);

        bool IsTold() => counter.SceneObject.GetAllInChildren<Label>().Exists(
            static label => label.Alpha > 0 && label.Text!.StartsWith('+') && label.Text.EndsWith("20"));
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
        // Left open, it would be heard again as soon as the next gift comes.
        Assert.False(popup.openBox.SceneObject.ActiveSelf);
        Assert.Empty(game.Faults);

        void Show(string name) => Ui.ShowPopup(UIIDs.Popups.CONVERSATION_REWARD, new ConversationRewardPopupProperties
        {
            rewards = new() { ["gold"] = 5, ["chest_1"] = 1 },
            onClose = () => closings.Add(name),
        });
    }

    [Fact]
    public void A_chest_can_be_unpacked_however_often_the_screens_are_hidden_meanwhile()
    {
        using var game = new GameDriver();
        ConversationRewardPopup.Test();
        var popup = Ui.SceneObject.GetInChildren<ConversationRewardPopup>()!;
        foreach (var (state, next) in new[] { (ConversationRewardPopup.State.WaitingToOpen, "the chest"), (ConversationRewardPopup.State.WaitingToCollect, "its content") })
        {
            HideForAWhile();
            game.RunUntil(() => popup.CurrentState == state, next);
            popup.OnClicked();
        }
        HideForAWhile();
        game.RunUntil(static () => !Ui.HasActivePopup, "the end");

        void HideForAWhile()
        {
            game.Run(0.1f);
            Ui.DisableMainCanvas();
            game.Run(1);
            Ui.EnableMainCanvas();
        }
    }

    [Theory]
    [InlineData("add_gold_20")]
    [InlineData("reward_talk_fire_4")]
    public void What_a_gift_holds_is_seen_and_goes_where_it_is_found_afterwards(string gift)
    {
        using var game = new GameDriver(width: 1600, height: 900);
        game.Run(0.5f);
        GameDriver.Contexts.action.ExecuteAction(gift, new() { source = "conversation" });
        Ui.ShowPopup(UIIDs.Popups.CONVERSATION_REWARD, new ConversationRewardPopupProperties { rewards = ActionExtensions.GetActionContent(gift) });
        var popup = Ui.SceneObject.GetInChildren<ConversationRewardPopup>()!;
        game.RunUntil(() => popup.CurrentState == ConversationRewardPopup.State.WaitingToOpen, "the chest");
        popup.OnClicked();
        game.RunUntil(() => popup.CurrentState == ConversationRewardPopup.State.WaitingToCollect, "its content");

        var place = GameDriver.Contexts.game.GetEntitiesWithId("home_1").SingleOrDefault() is { } thing
            ? thing.gridElement.AreaInWorld().Center
            : (Vector2)FloatingImageManager.Instance!.targets.Single(static target => target.id == "gold").transform.Position;
        Assert.InRange(Vector2.Distance(place, popup.collectTarget.Position), 0, 0.01f);
        // Either by its own drawing or as it stands on the board.
        var gifts = popup.SceneObject.GetAllInChildren<UIConversationRewardEntry>();
        Assert.NotEmpty(gifts);
        Assert.All(gifts, static gift => Assert.True(gift.image is { IsActive: true, Sprite: not null } ^ gift.preview is { IsActive: true, Texture: not null }));
    }

    /// <summary>The board is bright again while the gifts still fly, and some have more to do there.</summary>
    [Fact]
    public void Whoever_has_taken_a_gift_can_go_on_at_once_but_taps_on_in_vain()
    {
        using var game = new GameDriver();
        Ui.ShowPopup(UIIDs.Popups.CONVERSATION_REWARD, new ConversationRewardPopupProperties { rewards = new() { ["gold"] = 5 } });
        var popup = Ui.SceneObject.GetInChildren<ConversationRewardPopup>()!;
        game.RunUntil(() => popup.CurrentState == ConversationRewardPopup.State.WaitingToOpen, "the chest");
        popup.OnClicked();
        game.RunUntil(() => popup.CurrentState == ConversationRewardPopup.State.WaitingToCollect, "its content");
        var things = Enumerable.Range(0, 2).Select(static _ => GameDriver.Put("stump_1").gridElement.position).ToArray();
        game.Run(0.5f);
        Assert.Equal(0, SpentBy(things[0]));
        Assert.Equal(ConversationRewardPopup.State.Collecting, popup.CurrentState);

        Assert.Equal(0, SpentBy(things[0]));
        for (var taps = 0; taps < 5; taps++) // while the popup goes
            Assert.Equal(1, SpentBy(things[1]));

        double SpentBy(Vector2Int stump)
        {
            var energy = GameServices.Wallet.GetCurrency(Constants.Currencies.ENERGY);
            game.Touch(stump);
            game.Run(0.12f);
            return energy - GameServices.Wallet.GetCurrency(Constants.Currencies.ENERGY);
        }
    }

    [Theory]
    [InlineData(1600, 900)]
    [InlineData(720, 1560)]
    public void A_gift_hangs_in_its_place_and_flies_to_its_counter_though_the_window_has_changed(int width, int height)
    {
        using var game = new GameDriver(width: height, height: width);
        game.Run(0.5f);
        Ui.ShowPopup(UIIDs.Popups.CONVERSATION_REWARD, new ConversationRewardPopupProperties { rewards = new() { ["gold"] = 5 } });
        var popup = Ui.SceneObject.GetInChildren<ConversationRewardPopup>()!;
        game.RunUntil(() => popup.CurrentState == ConversationRewardPopup.State.WaitingToOpen, "the chest");
        popup.OnClicked();
        game.RunUntil(() => popup.CurrentState == ConversationRewardPopup.State.WaitingToCollect, "its content");
        game.Host.Resize(width, height);
        game.Run(0.2f);
        var gift = Ui.SceneObject.GetInChildren<UIConversationRewardEntry>()!;
        Assert.InRange(DistanceTo(gift.Rect), 0, 40);

        popup.OnClicked();
        var counter = (RectTransform)FloatingImageManager.Instance!.targets.Single(static target => target.id == "gold").transform;
        var nearest = float.MaxValue;
        while (Ui.HasActivePopup)
        {
            nearest = MathF.Min(nearest, DistanceTo(counter));
            game.Step(0.002f);
        }
        Assert.InRange(nearest, 0, 40);

        float DistanceTo(RectTransform place) => Vector2.Distance(PlaceOf(place), PlaceOf(gift.container.Rect));

        static Vector2 PlaceOf(RectTransform part) => part.LocalToScreen(part.Rect.Center);
    }

    /// <summary>The gift was given before the chest was opened, and lies wherever there was room.</summary>
    [Fact]
    public void A_gift_greets_on_its_cell_when_the_board_is_seen_again()
    {
        using var game = new GameDriver();
        var old = GameDriver.Put("firewood_1");
        game.Run(0.5f);
        GameDriver.Contexts.action.ExecuteAction("reward_talk_fire_4", new() { source = "conversation" });
        Ui.ShowPopup(UIIDs.Popups.CONVERSATION_REWARD, new ConversationRewardPopupProperties { rewards = ActionExtensions.GetActionContent("reward_talk_fire_4") });
        game.Run(2);
        var gift = GameDriver.Contexts.game.GetEntitiesWithId("home_1").Single();
        Assert.False(Greets(gift));

        Ui.HideAllPopups();
        game.RunUntil(() => Greets(gift), "the gift's greeting");
        Assert.False(Greets(old));
        game.RunUntil(() => !Greets(gift), "the greeting's end");

        static bool Greets(GameEntity thing) => thing.view.controller.sceneObject.GetInChildren<HoldAnimation>()!.Enabled;
    }
}
