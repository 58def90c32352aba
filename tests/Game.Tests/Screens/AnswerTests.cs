using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>No press is met with silence.</summary>
public sealed class AnswerTests
{
    /// <summary>Buttons, each brought where it can be pressed, and what tells that it was.</summary>
    private static readonly Dictionary<string, (Func<GameDriver, Button> Bring, Func<bool> IsAnswered)> Buttons = new()
    {
        ["what is there to know of the selected thing"] = (static game =>
        {
            Tap(game, "firewood_2");
            return Find<SelectedObjectPanel>().infoButton;
        }, static () => Ui.IsOpen(UIIDs.Popups.CHAIN_INFO)),
        ["the backpack"] = (static _ => Find<UIObjectStorageButton>().button, static () => Ui.IsOpen(UIIDs.Popups.OBJECT_STORAGE)),
        ["the plus beside the coins"] = (static _ => Find<CurrencyPanel>().coinButton, static () => Ui.IsOpen(UIIDs.Popups.SHOP)),
        ["the plus beside the gems"] = (static _ => Find<CurrencyPanel>().gemButton, static () => Ui.IsOpen(UIIDs.Popups.SHOP)),
        ["what is there to know of a thing for sale"] = (static game =>
        {
            GameDriver.Contexts.player.isCreateShopObjectOffer = true;
            Ui.ShowPopup(UIIDs.Popups.SHOP);
            game.Run(1);
            return Find<UIObjectShopItem>().infoButton;
        }, static () => Ui.IsOpen(UIIDs.Popups.CHAIN_INFO)),
        ["the board of orders"] = (static _ =>
        {
            StoryFixture.Order("Pier", ("fish_5", 1));
            return Find<TasksPanel>().orderBoardButton.orderBoardButton;
        }, static () => Ui.IsOpen(UIIDs.Popups.ORDER_BOARD)),
        ["the vault"] = (static _ =>
        {
            GameDriver.Contexts.player.playerDataEntity!.ReplacePlayerLevel(GeneralVariablesConfig.Instance.goldVaultUnlockLevel);
            return Find<TopButtonsPanel>().goldVaultButton.button;
        }, static () => Ui.IsOpen(UIIDs.Popups.GOLD_VAULT)),
        ["the player's number"] = (static _ =>
        {
            Ui.ShowPopup(UIIDs.Popups.SETTINGS);
            return Find<SettingsPopup>().userId.SceneObject.Parent!.GetInChildren<Button>()!;
        }, static () => Said == "Copied!"),
        ["thanks for an apology"] = (static _ =>
        {
            Ui.ShowPopup(UIIDs.Popups.SORRY_MESSAGE);
            return Find<SorryMessagePopup>().confirmButton;
        }, static () => !Ui.HasActivePopup),
        ["a chest that asks before it is opened"] = (static game =>
        {
            ConfigManager.GetConfigEntity("energy_chest_1")!.tapActionConfig.showConfirmationPopup = true;
            Tap(game, "energy_chest_1");
            return Find<ChestOpeningPopup>().openButton;
        }, static () => GameDriver.Contexts.game.GetGroup(GameMatcher.ActionSequenceCounter).Count > 0),
    };

    public static TheoryData<string> NamesOfButtons => new(Buttons.Keys);

    private static UIManager Ui => UIManager.Instance!;

    private static string? Said => FloatingTextManager.Instance.SceneObject.GetAllInChildren<Label>()
        .Select(static words => words.Text).SingleOrDefault(static text => !text.StartsWith('+'));

    [Theory]
    [MemberData(nameof(NamesOfButtons))]
    public void A_button_answers_its_press(string name)
    {
        using var game = new GameDriver();
        game.Run(1);
        var (bring, isAnswered) = Buttons[name];
        var button = bring(game);
        game.Run(1);
        Assert.False(isAnswered());
        Press(game, button.Rect);
        Assert.True(isAnswered());
    }

    [Theory]
    [InlineData("sleeping", "Clover. Another one wakes it.")]
    [InlineData("sleeping, equal", null)]
    [InlineData("mist with a price", "<sprite name=\"coin_1\">30 clears this mist first.")]
    [InlineData("mist", "Mist 1 lifts first.")]
    [InlineData("free", null)]
    public void A_thing_that_goes_back_says_why(string place, string? answer)
    {
        using var meadow = new Meadow(5, 1);
        meadow.Put("firewood_1", 0, 0);
        Meadow.Grid.Get(EntityGrid.TILES, new Vector2Int(3, 0), out var tile);
        if (place.StartsWith("sleeping"))
            meadow.Put(place == "sleeping" ? "flower_1" : "firewood_1", 3, 0, isDead: true);
        else if (place.StartsWith("mist"))
            tile!.AddLockedTile(3, 0, "firewood_1");
        if (place == "mist with a price")
        {
            tile!.AddFogClearRequirement("gold", 30);
            tile.isUnlockable = true;
        }
        meadow.Game.Step();

        meadow.Drag(0, 0, 3, 0);
        meadow.Game.Run(0.3f);

        Assert.Equal(answer, Said);
        Assert.Equal(answer != null, Meadow.Objects.ContainsKey(Vector2Int.Zero));
        Assert.Empty(meadow.Faults);
    }

    [Fact]
    public void One_answer_stands_until_the_next_press_and_lets_a_villager_finish()
    {
        using var meadow = new Meadow(5, 1);
        meadow.Put("flower_1", 1, 0, isDead: true);
        meadow.Put("stone_1", 3, 0, isDead: true);
        var words = new FloatingTextManager.FloatingTextData
        {
            resource = "FloatingTexts/Remark",
            text = "Bram: \"An owl!\"",
            worldPosition = WorldCamera.Main!.ScreenToWorld(Meadow.Point(1, 0)),
            duration = 5,
        };
        FloatingTextManager.Instance.Create(words);
        meadow.Game.Run(0.5f);
        meadow.Tap(1, 0);
        meadow.Game.Run(0.3f);
        Assert.Equal("Clover. Another one wakes it.", Said);
        meadow.Tap(1, 0); // a double click
        meadow.Game.Run(0.3f);
        Assert.Equal("Clover. Another one wakes it.", Said);
        meadow.Game.Host.Touch(0, Meadow.Point(3, 0));
        meadow.Game.Run(0.1f);
        Assert.Equal(words.text, Said);
        meadow.Game.Host.Release(0, Meadow.Point(3, 0));
        meadow.Game.Run(0.3f);
        Assert.StartsWith("Pebble", Said);
    }

    /// <summary>Two presses near the edge between two cells lie as close together as those of a double click.</summary>
    [Theory]
    [InlineData(true, "Pebble. Another one wakes it.")]
    [InlineData(false, null)]
    public void A_quick_tap_on_the_neighbour_is_no_double_click(bool isAsleep, string? answer)
    {
        using var meadow = new Meadow(5, 1);
        meadow.Put("flower_1", 1, 0, isDead: true);
        meadow.Put("stone_1", 2, 0, isAsleep);
        meadow.Game.Touch(Meadow.Point(1.4f, 0));
        meadow.Game.Run(0.3f);
        Assert.Equal("Clover. Another one wakes it.", Said);
        meadow.Game.Touch(Meadow.Point(1.6f, 0));
        meadow.Game.Run(0.3f);
        Assert.Equal(answer, Said);
    }

    [Fact]
    public void Two_neighbouring_buttons_both_explain_themselves()
    {
        using var game = new GameDriver();
        game.Run(1);
        var seller = Find<UISellButton>().Rect.AreaOnScreen;
        foreach (var (x, answer) in ((float, string)[])[(-10, "Drag and drop here"), (25, "Gifts wait here")])
        {
            game.Touch(new Vector2(seller.Max.x + x, seller.Center.y));
            game.Run(0.3f);
            Assert.Contains(answer, Ui.SceneObject.GetAllInChildren<ButtonTooltip>().Last().text.Text);
        }
    }

    [Fact]
    public void A_double_click_on_a_gift_is_not_told_that_it_has_gone()
    {
        using var game = new GameDriver();
        Ui.ShowPopup(UIIDs.Popups.SHOP);
        game.Run(2);
        var gift = Middle(Ui.SceneObject.GetAllInChildren<Label>().Where(static label => label.Text == GiftStore.Price).ElementAt(1).Rect);
        game.Touch(gift);
        game.Run(0.2f);
        Assert.Contains(Ui.SceneObject.GetAllInChildren<Label>(), static label => label.Text == GiftStore.PriceOfTaken);
        game.Touch(gift);
        game.Run(0.5f);
        Assert.Null(Said);
        game.Touch(gift);
        game.Run(0.2f);
        Assert.Equal("One a day. More tomorrow.", Said);
    }

    [Fact]
    public void What_the_camp_has_found_says_that_it_has_no_room()
    {
        using var meadow = new Meadow(1, 1);
        meadow.Put("stone_1", 0, 0);
        Meadow.Context.ReplaceGlobalGenerator(0, true, true);
        meadow.Game.Run(0.5f);
        Press(meadow.Game, Find<GlobalGeneratorButton>().button.Rect);
        Assert.Equal("No space left!", Said);
    }

    /// <summary>Only to whoever taps it: it tries again by itself whenever something changes on the board.</summary>
    [Fact]
    public void A_fire_that_is_ready_says_that_there_is_no_room()
    {
        using var meadow = new Meadow(2, 1);
        meadow.Put("campfire_1", 0, 0).generator.actionStorage.Add(1);
        var stone = meadow.Put("stone_1", 1, 0);
        meadow.Tap(0, 0);
        meadow.Game.Step();
        Assert.Equal("No space left!", Said);
        meadow.Game.Run(2);
        stone.RemoveFromGrid();
        stone.isDestroyed = true;
        meadow.Put("stone_1", 1, 0);
        meadow.Game.Step();
        Assert.Null(Said);
    }

    [Fact]
    public void A_villager_who_is_not_ready_to_talk_says_how_much_is_missing()
    {
        using var game = new GameDriver();
        StoryFixture.Talk("talk_tea_2", 1, 3);
        Ui.ShowPopup(UIIDs.Popups.CONVERSATIONS);
        game.Run(1);
        Press(game, Ui.SceneObject.GetAllInChildren<UIConversationListEntry>().Last(static row => !row.completeButton.Interactable).completeButton.Rect);
        Assert.Contains("more wish", Said);
    }

    [Fact]
    public void Who_cannot_write_to_the_makers_is_told_their_address()
    {
        using var game = new GameDriver();
        game.Host.HasBrowser = false;
        Ui.ShowPopup(UIIDs.Popups.SETTINGS);
        game.Run(1);
        game.Press("Write to us");
        game.Run(0.5f);
        Assert.Contains(Constants.Links.SUPPORT_ADDRESS, Find<GenericPopup>().description.Text);
    }

    [Fact]
    public void The_heart_is_pressed_like_the_word_below_it()
    {
        using var game = new GameDriver();
        Ui.ShowPopup(UIIDs.Popups.RATE_US);
        game.Run(2);
        Press(game, Find<RateUsPopup>().SceneObject.GetAllInChildren<Image>().Single(static part => part.SceneObject.Name == "icon-like").Rect);
        Assert.True(GameDriver.Contexts.player.playerDataEntity!.metrics.data.ratedUs);
    }

    [Fact]
    public void A_mark_belongs_to_its_button()
    {
        using var game = new GameDriver();
        game.Run(1);
        Press(game, Find<CampPanel>().shopButton.SceneObject.Find("badge")!.Rect);
        Assert.True(Ui.IsActive(UIIDs.Popups.SHOP));
    }

    [Theory]
    [InlineData("firewood_1", true)]
    [InlineData("mushroom_1", false)]
    public void A_card_shows_what_hands_over_a_wanted_thing_once_that_has_flown_back(string id, bool isWanted)
    {
        using var game = new GameDriver();
        var (_, thing) = (GameDriver.Put("firewood_1"), GameDriver.Put(id));
        StoryFixture.Task("talk_tea_1", ("firewood_1", 1));
        game.Run(5);
        var card = Ui.SceneObject.GetAllInChildren<VillagerCard>().Single(static card => card.IsReady);
        var body = card.give.SceneObject.Find("Body")!.Rect;
        game.Drag(WorldCamera.Main!.WorldToScreen(thing.position.value), Middle(card.Rect));
        game.Run(0.3f);
        Assert.Equal((false, 1), (thing.hasMoveToPosition, body.LocalScale.x));
        game.Run(0.25f);
        Assert.Equal(isWanted, body.LocalScale.x > 1.1f);
        game.Run(1);
        game.Touch(Middle(card.Rect));
        game.Run(0.15f);
        Assert.True(body.LocalScale.x > 1.1f);
        game.Run(1);
        Assert.Equal(1, body.LocalScale.x);

        // The finger may be on its way while the button swells. Above its place the second press of a double click means the card as well.
        var isGiven = false;
        card.give.Button.Clicked += () => isGiven = true;
        game.Touch(Middle(card.Rect));
        game.Run(0.15f);
        game.Touch(PointOnButton(1.2f));
        Assert.False(isGiven);
        game.Run(0.15f);
        game.Touch(PointOnButton(0.2f));
        Assert.True(isGiven);

        Vector2 PointOnButton(float height) =>
            card.give.Rect.LocalToScreen(card.give.Rect.Rect.Min + card.give.Rect.Size * new Vector2(0.5f, height));
    }

    [Fact]
    public void The_signs_over_the_river_tell_what_they_stand_for()
    {
        using var night = new LanternNight();
        night.GoTo(night.Dates.eventStartTime + 60);
        night.Event.ReplaceEventProgression(10);
        Press(night.Game, Find<UIGameEventEntry>().button.Rect);
        night.Game.Run(0.7f); // a sooner tap would be meant for what lay there before
        var tiers = Find<GameEventPopup>().rewardProgression.rewardsList;
        Press(night.Game, tiers[1].GetInChildren<Button>()!.Rect);
        Assert.EndsWith(" more fireflies", Said);
        night.Game.Run(3);
        night.GoTo(night.Dates.eventEndTime + 60);
        night.Open();
        Press(night.Game, tiers[1].GetInChildren<Button>()!.Rect);
        Assert.DoesNotMatch("fireflies|when", Said);
    }

    [Fact]
    public void A_chest_that_was_paid_for_elsewhere_is_pointed_to()
    {
        using var meadow = new Meadow(41, 1);
        var chest = meadow.Put("chest_1", 40, 0);
        chest.isUnlockChestCmd = true;
        meadow.Game.Step();
        Ui.HideAllPopups();
        meadow.Game.Run(8);
        var sign = Find<UnseenLandings>().SceneObject.Find("LandingSign")!;
        Assert.False(sign.ActiveSelf);
        GameServices.Wallet.SetCurrency("gem", 100);
        chest.isFastForwardChestCmd = true;
        meadow.Game.Run(0.5f);
        Assert.Equal("chest_1", sign.GetInChildren<ObjectPreview>()?.objectId);
    }

    private static T Find<T>() where T : class => Ui.SceneObject.GetInChildren<T>()!;

    /// <summary>Puts a thing on the board and taps it.</summary>
    private static void Tap(GameDriver game, string id)
    {
        var cell = GameDriver.Put(id).gridElement.position;
        game.Run(0.2f); // else there is nothing to touch yet
        game.Touch(cell);
    }

    private static Vector2 Middle(RectTransform part) => part.LocalToScreen(part.Rect.Center);

    private static void Press(GameDriver game, RectTransform part)
    {
        game.Touch(Middle(part));
        game.Run(0.3f);
    }
}
