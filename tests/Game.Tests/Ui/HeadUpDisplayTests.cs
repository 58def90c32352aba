using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class HeadUpDisplayTests : IDisposable
{
    /// <summary>Seconds until the panels have come in and take touches.</summary>
    private const float PanelsArrive = 0.5f;

    private readonly GameDriver game = new();

    public HeadUpDisplayTests() => game.Run(PanelsArrive);

    private static PlayerEntity Player => GameDriver.Contexts.player.playerDataEntity!;

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(1, 0, "0/12", false)]
    [InlineData(1, 12, "11/12", true)]
    [InlineData(1, 500, "11/12", true)]
    [InlineData(3, 44, "44/45", false)]
    [InlineData(90, 5000, "2869/2870", true)] // so much that single precision would round it up to the next level
    public void Experience_stays_below_the_next_level_until_the_player_goes_up(int level, int points, string shown, bool canLevelUp)
    {
        Player.ReplacePlayerLevel(level);
        var panel = Find<CurrencyPanel>();
        UIManager.Instance!.HidePanel(panel.ID);
        UIManager.Instance.ShowPanel(panel.ID);
        Player.ReplaceXp(points);
        game.Run(1.5f);

        Assert.Equal((level.ToString(), shown), (panel.levelText.Text, panel.xpText.Text));
        Assert.Equal(canLevelUp, panel.levelUpButton.SceneObject.Find("badge")!.ActiveInHierarchy);
    }

    [Fact]
    public void Energy_tells_the_time_or_that_it_is_full_or_endless()
    {
        var panel = Find<CurrencyPanel>();
        Assert.Equal(("70", "FULL"), Energy());

        GameServices.Wallet.SpendCurrency(Constants.Currencies.ENERGY, 1);
        Player.ReplaceEnergy(54.5f);
        game.Step();
        Assert.Equal(("69", "01:05"), Energy());

        Player.ReplaceEnergyBooster(3723.5f, 3723.5f, 0);
        game.Step();
        Assert.Equal(("∞", "1:02:03"), Energy());

        (string, string) Energy() => (panel.energyText.Text, panel.energyTimerText.Text);
    }

    [Fact]
    public void A_selected_object_is_drawn_once_and_only_sold_when_somebody_pays_for_it()
    {
        var panel = Find<SelectedObjectPanel>();
        AssertEmpty();
        game.Touch(Cell("campfire_1"));
        game.Step();
        Assert.Equal("Embers", panel.titleText.Text);
        Assert.False(panel.sellButton.SceneObject.ActiveInHierarchy);

        game.Host.Touch(0, GameDriver.ScreenPoint(Cell("firewood_1")));
        game.Run(0.05f);
        Assert.Equal("Twig", panel.titleText.Text);
        Assert.True(panel.sellButton.SceneObject.ActiveInHierarchy);
        panel.titleText.Text = "as it was";
        game.Host.Release(0, GameDriver.ScreenPoint(Cell("firewood_1")));
        game.Run(0.1f);
        Assert.Equal("as it was", panel.titleText.Text);

        Press(panel.sellButton);
        Assert.True(GameDriver.Contexts.game.hasSoldObject);
        AssertEmpty();

        void AssertEmpty()
        {
            Assert.Equal("Tap an object to see its description", panel.descriptionText.Text);
            Assert.DoesNotContain(panel.SceneObject.GetAllInChildren<Button>(), static button => button.IsActive);
        }
    }

    /// <summary>Each is worth several icons: a single one may swing out so far that it comes when the words have gone.</summary>
    [Theory]
    [InlineData("coin_2", "12", "24")]
    [InlineData("gem_3", "8", "16")]
    [InlineData("energy_2", "5", "10")]
    public void A_counter_says_how_much_a_thing_was_worth_and_adds_up_what_comes_soon_after(string id, params string[] sums)
    {
        GameServices.Wallet.SpendCurrency("energy", 20);
        game.Run(5);
        foreach (var sum in sums)
        {
            GameDriver.Put(id).isDoubleTapped = true;
            game.RunUntil(() => News().SingleOrDefault()?.EndsWith($">{sum}", StringComparison.Ordinal) == true, sum);
        }
        game.Run(2);
        Assert.Empty(News());
    }

    [Fact]
    public void A_counter_does_not_tell_what_the_clock_gives_or_what_an_undone_sale_takes_back()
    {
        GameServices.Wallet.SetCurrency("energy", 20);
        GameDriver.Contexts.player.playerDataEntity!.energy.timer = GeneralVariablesConfig.Instance.energyRefillDuration - 0.2f;
        game.Run(1);
        Assert.Equal(21, GameServices.Wallet.GetCurrency("energy"));
        GameDriver.Put("energy_2").isDoubleTapped = true;
        game.RunUntil(static () => News().Any());
        Assert.EndsWith(">5", News().Single(), StringComparison.Ordinal);
        game.Run(3);

        var crown = GameDriver.Put("flower_5");
        crown.isSellObject = true;
        game.Run(0.3f);
        Assert.True(crown.hasSoldObject);
        crown.isUndoSelling = true;
        for (var time = 0f; time < 3; time += 0.1f)
        {
            game.Run(0.1f);
            Assert.Empty(News());
        }
    }

    [Fact]
    public void An_undone_sale_takes_nothing_from_other_coins_on_their_way()
    {
        GameDriver.Put("coin_2").isDoubleTapped = true;
        var crown = GameDriver.Put("flower_5");
        crown.isSellObject = true;
        game.Run(0.3f);
        var icons = FloatingImageManager.Instance!.SceneObject.Children.Where(static icon => icon.ActiveSelf).ToArray();
        crown.isUndoSelling = true;
        game.Step();
        Assert.All(icons, static icon => Assert.True(icon.ActiveSelf));
        game.RunUntil(static () => News().Any());
        Assert.EndsWith(">12", News().Single(), StringComparison.Ordinal);
    }

    /// <summary>Nothing asks before it takes the gems, and whoever taps may still mean the thing that was selected before.</summary>
    [Fact]
    public void No_button_of_another_thing_stands_where_gems_hurry_a_chest()
    {
        var panel = Find<SelectedObjectPanel>();
        var (chest, bubble, oak) = (GameDriver.Put("chest_3"), GameDriver.Put("bubble_1"), GameDriver.Put("tree_3"));
        bubble.AddDuplicateObject("firewood_2", 30, "gem");
        oak.ReplaceTapCounter(0, 0);
        game.Run(0.5f);
        var others = new[] { chest, bubble, oak, GameDriver.Put("firewood_4"), GameDriver.Put("flower_5") }.SelectMany(Buttons).ToArray();
        Assert.Empty(new[] { "UnlockChest", "Unlock", "SpeedUp", "Split", "Sell", "Info" }.Except(others.Select(static other => other.Name)));
        chest.isUnlockChestCmd = true;
        game.Run(1);
        var price = Buttons(chest).Single(static button => button.Name == "FastForward").Area;
        Assert.All(others, other => Assert.False(other.Area.Overlaps(price), $"{other.Name} {other.Area} lies at {price}"));

        (string Name, Rect Area)[] Buttons(GameEntity thing)
        {
            GameDriver.Contexts.game.selectedCampObjectEntity?.RemoveSelectedCampObject();
            thing.AddSelectedCampObject(false);
            game.Run(0.1f);
            return [.. panel.SceneObject.GetAllInChildren<Button>().Select(static button => button.Rect)
                .Select(static button => (button.SceneObject.Name, Rect.FromMinMax(button.LocalToScreen(button.Rect.Min), button.LocalToScreen(button.Rect.Max))))];
        }
    }

    [Theory]
    [InlineData("chest_3", "FastForward")]
    [InlineData("bubble_1", "Unlock")]
    [InlineData("tree_3", "SpeedUp")]
    public void What_takes_gems_at_once_rests_whenever_another_thing_offers_it(string id, string name)
    {
        GameServices.Wallet.SetCurrency("gem", 100);
        var things = new[] { GameDriver.Put(id), GameDriver.Put(id) };
        foreach (var thing in things)
        {
            if (id == "chest_3")
                thing.AddChestTimer(0, 1000);
            if (id == "bubble_1")
                thing.AddDuplicateObject("firewood_2", 30, "gem");
            if (id == "tree_3")
                thing.ReplaceTapCounter(0, 0);
            GameDriver.Contexts.game.selectedCampObjectEntity?.RemoveSelectedCampObject();
            game.Touch(Vector2.One); // a hand that taps
            thing.AddSelectedCampObject(false);
            game.Run(0.1f);
            Press(Offer());
            Assert.Equal(100, GameServices.Wallet.GetCurrency("gem"));
            game.Run(1);
        }
        things[1].ReplaceSelectedCampObject(false);
        game.Step();
        Press(Offer());
        Assert.InRange(GameServices.Wallet.GetCurrency("gem"), 0, 99);

        Button Offer() => Find<SelectedObjectPanel>().SceneObject.GetAllInChildren<Button>(includeInactive: true).Single(button => button.SceneObject.Name == name);
    }

    [Theory]
    [InlineData(600, 1000)]
    [InlineData(1280, 800)]
    public void No_explanation_lies_over_the_offer_to_undo_a_sale(int width, int height)
    {
        game.Host.Resize(width, height);
        game.Run(PanelsArrive);
        game.Touch(Find<CampPanel>().incomingItemsButton.Rect.AreaOnScreen.Center);
        GameDriver.Put("firewood_2").isSellObject = true;
        game.Run(0.5f);
        var bubbles = UIManager.Instance!.SceneObject.GetAllInChildren<ButtonTooltip>();
        Assert.Equal(["Undo?", "Gifts wait here until you place them"], bubbles.Select(static bubble => bubble.text.PlainText));
        Assert.False(bubbles[0].Rect.AreaOnScreen.Overlaps(bubbles[1].Rect.AreaOnScreen));
        Assert.True(bubbles[1].Rect.AreaOnScreen.XMax < Screen.Width);
    }

    /// <summary>Plates and marks stand out of their buttons. Beside a round one lies nothing.</summary>
    [Fact]
    public void Buttons_are_pressed_where_they_are_drawn()
    {
        GameDriver.Contexts.game.ReplaceGlobalGenerator(0, true, true);
        GameServices.Wallet.SetCurrency("gold", 1000);
        game.Touch(Cell("firewood_1"));
        game.Run(PanelsArrive);
        var (find, storage, info) = (Find<GlobalGeneratorButton>(), Find<UIObjectStorageButton>(), Find<SelectedObjectPanel>().infoButton);
        Assert.All(((SceneObject Part, float X, float Y, Button? Button)[])
        [
            (find.text.SceneObject.Parent!, 0.05f, 0.5f, find.button),
            (find.price.SceneObject.Parent!, 0.95f, 0.5f, find.button),
            (storage.notificationIcon, 0.5f, 0.9f, storage.button),
            (info.SceneObject.Find("button-round")!, 0.5f, 0.9f, info),
            (Find<CurrencyPanel>().coinButton.SceneObject.Find("Icon")!, 0.1f, 0.5f, Find<CurrencyPanel>().coinButton),
            (Find<CampPanel>().incomingItemsButton.SceneObject.Find("Empty")!, 0.1f, 0.1f, null),
        ], static place =>
        {
            var area = place.Part.Rect.AreaOnScreen;
            Assert.Same(place.Button, ScreenRay.First(area.Min + area.Size * new Vector2(place.X, place.Y))?.SceneObject.GetInParents<Button>());
        });
    }

    [Fact]
    public void A_finger_that_slips_on_the_bar_of_the_level_has_pressed_it()
    {
        game.Run(PanelsArrive);
        var bar = Find<CurrencyPanel>().levelUpButton.SceneObject.GetInChildren<Slider>()!.Rect;
        var place = bar.LocalToScreen(bar.Rect.Center);
        game.Drag(place, place + new Vector2(40, 0));
        Assert.True(UIManager.Instance!.IsOpen(UIIDs.Popups.LEVEL_UP));
    }

    [Fact]
    public void Switches_of_the_settings_survive_a_restart()
    {
        Press(Find<CurrencyPanel>().settingsButton);
        Press(Find<SettingsPopup>().musicButton);
        Press(Find<SettingsPopup>().notificationsButton);
        Assert.True(AppServices.Audio.IsMusicMuted());

        game.Restart();
        game.Run(PanelsArrive);
        Press(Find<CurrencyPanel>().settingsButton);

        var settings = Find<SettingsPopup>();
        Assert.Equal((false, true, false), (settings.musicButton.IsOn, settings.sfxButton.IsOn, settings.notificationsButton.IsOn));
        Assert.Equal((true, false), (AppServices.Audio.IsMusicMuted(), AppServices.Audio.IsEffectsMuted()));
    }

    [Fact]
    public void Without_a_browser_the_globe_says_so_and_shows_no_address()
    {
        game.Host.HasBrowser = false;
        Press(Find<TopButtonsPanel>().discordButton);
        Assert.Equal("No browser could be opened.", Find<GenericPopup>().description.Text);
        Assert.DoesNotContain(UIManager.Instance!.SceneObject.GetAllInChildren<Label>(), static label => label.Text?.Contains("file:", StringComparison.Ordinal) == true);
    }

    [Fact]
    public void Whoever_has_no_mail_program_learns_where_help_is()
    {
        Press(Find<CurrencyPanel>().settingsButton);
        var button = Find<SettingsPopup>().supportButton;
        for (var taps = 0; taps < 8; taps++) // it is slow to come
        {
            game.Touch(button.Rect.AreaOnScreen.Center);
            game.Run(0.3f);
        }

        Assert.StartsWith($"mailto:{Constants.Links.SUPPORT_ADDRESS}?", Assert.Single(game.Host.OpenedUrls), StringComparison.Ordinal);
        Assert.Contains(UIManager.Instance!.SceneObject.GetAllInChildren<Label>(), static label => label.Text == Constants.Links.SUPPORT_ADDRESS);
    }

    /// <summary>What the counters say has come.</summary>
    private static IEnumerable<string?> News() => Find<CurrencyPanel>().SceneObject.GetAllInChildren<CounterNews>()
        .SelectMany(static news => news.SceneObject.GetAllInChildren<Label>()).Where(static label => label.Text?.StartsWith('+') == true && label.Alpha > 0)
        .Select(static label => label.Text);

    private static T Find<T>() where T : class => UIManager.Instance!.SceneObject.GetAllInChildren<T>(includeInactive: true).Single();

    private static Vector2Int Cell(string objectId) =>
        GameDriver.Contexts.game.GetGroup(GameMatcher.CampObject).GetEntities().First(entity => entity.id.value == objectId && !entity.isDeadObject).gridElement.position;

    private void Press(Behaviour button)
    {
        game.Touch(button.Rect.LocalToScreen(button.Rect.Rect.Center));
        game.Run(0.5f);
    }
}
