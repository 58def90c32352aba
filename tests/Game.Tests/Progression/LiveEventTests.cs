using Hollowmarch.Engine;
using Quorvel.Framework;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class LiveEventTests
{
    private static WalletService Wallet => GameServices.Wallet;

    private static UIManager Ui => UIManager.Instance!;

    [Fact]
    public void An_event_goes_by_the_clock_of_the_server_and_stands_still_without_it()
    {
        using var night = new LanternNight();
        var dates = night.Dates;
        (long Second, string State)[] moments =
        [
            (dates.teaserStartTime - 1, "unknown"),
            (dates.teaserStartTime, ""),
            (dates.teaserStartTime + 1, "teaser"),
            (dates.eventStartTime - 1, "teaser"),
            (dates.eventStartTime, "started"),
            (dates.eventEndTime - 1, "started"),
            (dates.eventEndTime, "ended"),
            (dates.eventEndTime + 1, "ended"),
        ];
        var before = "unknown";
        foreach (var (second, state) in moments)
        {
            night.LoseConnection();
            night.GoTo(second);
            Assert.Equal((second, before), (LanternNight.Now, StateOf(night.Event)));
            if (night.Event != null)
            {
                night.Open();
                Assert.Equal("no_connection", Popup.state.CurrentState);
                Assert.Equal("no_connection", Entry.state.CurrentState);
            }

            night.FindConnection();
            night.GoTo(second);
            Assert.Equal((second, state), (LanternNight.Now, StateOf(night.Event)));
            before = state;
            Assert.Equal(state == "unknown", Ui.SceneObject.GetInChildren<UIGameEventEntry>() == null);
            if (state.Length is > 0 and < 7)
                Assert.Equal((state, state), (Popup.state.CurrentState, Entry.state.CurrentState));
            if (second == dates.eventStartTime - 1 || second == dates.eventEndTime - 1)
                Assert.All([Popup.time, Entry.title], static clock => Assert.EndsWith("01s", clock.Text));
        }
        Assert.Empty(night.Game.Faults);
    }

    [Theory]
    [InlineData(1125, 2436)]
    [InlineData(1600, 900)]
    public void A_card_that_comes_while_somebody_plays_stands_clear_of_the_others(int width, int height)
    {
        using var night = new LanternNight(width, height);
        StoryFixture.Task("talk_tea_2", ("berries_2", 1));
        night.Game.Run(1);
        night.GoTo(night.Dates.teaserStartTime);
        night.Game.Step();
        var cards = Ui.SceneObject.GetInChildren<TasksPanel>()!.taskList;
        Rect[] areas = [.. Enumerable.Range(0, cards.Length).Select(i => cards[i].Rect)
            .Select(static card => Rect.FromMinMax(card.LocalToScreen(card.Rect.Min), card.LocalToScreen(card.Rect.Max)))];
        Assert.Equal(3, areas.Length);
        Assert.All(areas, static area => Assert.True(area.Min.x >= 0 && area.Max.y <= Screen.Height, $"{area} leaves the window"));
        Assert.All(areas.Index(), area => Assert.DoesNotContain(areas[(area.Index + 1)..], area.Item.Overlaps));
    }

    /// <summary>Somebody sleeps at the river for a week.</summary>
    [Fact]
    public void An_event_that_is_over_has_no_time_left()
    {
        using var night = new LanternNight();
        night.GoTo(night.Dates.eventStartTime);
        night.Enter();
        night.Game.Run(1);
        var clock = Ui.SceneObject.GetInChildren<EventProgressionPanel>()!.remainingTimeText;
        Assert.Equal(UIUtils.FormatTime(night.Dates.eventEndTime - LanternNight.Now), clock.Text);
        night.Game.Host.Pause(true);
        night.Game.Host.PassTime(TimeSpan.FromDays(7));
        night.Game.Host.Pause(false);
        night.Game.Run(3);
        Assert.Equal(UIUtils.FormatTime(0), clock.Text);
    }

    /// <summary>In a wide window they stand over the board.</summary>
    [Fact]
    public void The_clock_and_the_track_of_a_night_take_the_presses_that_meet_them()
    {
        using var night = new LanternNight(1600, 900);
        night.GoTo(night.Dates.eventStartTime);
        night.Enter();
        night.Game.Run(3);
        var panel = Ui.SceneObject.GetInChildren<EventProgressionPanel>()!;
        foreach (var part in (RectTransform[])[panel.remainingTimeText.Rect, panel.progressBar.Rect])
            Assert.Same(panel, ScreenRay.First(part.AreaOnScreen.Center)?.SceneObject.GetInParents<EventProgressionPanel>());
    }

    [Fact]
    public void A_night_that_was_slept_through_is_announced_when_it_comes_again()
    {
        using var night = new LanternNight();
        night.Game.Host.Pause(true);
        night.Game.Host.PassTime(TimeSpan.FromDays(7));
        night.Game.Host.Pause(false);
        night.WaitForServer();
        night.Game.Run(1);
        Assert.Null(night.Event);
        night.GoTo(ConfigManager.GetConfigEntity(LanternNight.Id)!.eventConfig.teaserDateEpoch + 1);
        Assert.Equal("teaser", StateOf(night.Event));
    }

    /// <summary>The clock is put right while the game is closed. What was gathered by the wrong one stays.</summary>
    [Fact]
    public void A_night_that_came_by_a_wrong_clock_comes_again_by_the_right_one()
    {
        using var night = new LanternNight();
        night.GoTo(night.Dates.eventStartTime);
        night.Event.ReplaceEventProgression(12);
        night.Game.Restart(TimeSpan.FromDays(-365));
        night.WaitForServer();
        night.Game.Run(1);
        night.GoTo(ConfigManager.GetConfigEntity(LanternNight.Id)!.eventConfig.eventStartDate);
        Assert.Equal(("started", 12), (StateOf(night.Event), night.Event.GetPoints()));
    }

    [Fact]
    public void Decorations_that_are_not_there_leave_the_event_as_it_is()
    {
        using var night = new LanternNight();
        var record = ConfigManager.GetConfigEntity(LanternNight.Id)!.eventConfig;
        record.iconPrefab = "Prefabs/Events/honey_fair_icon";
        record.popupBackPrefab = "Prefabs/Events/honey_fair_back";

        night.GoTo(night.Dates.eventStartTime);
        night.Open();

        Assert.Equal(("started", "started"), (Popup.state.CurrentState, Entry.state.CurrentState));
        Assert.All(night.Game.Faults, static fault => Assert.StartsWith("There is no template Prefabs/Events/honey_fair_", fault.Text));
        Assert.NotEmpty(night.Game.Faults);
    }

    [Fact]
    public void Whoever_awaits_the_first_night_can_ask_to_be_reminded()
    {
        using var night = new LanternNight();
        GameServices.Notification.SetNotificationState(false);
        night.GoTo(night.Dates.teaserStartTime + 60);
        night.Open();
        night.Game.Touch(Popup.openNotificationsButton.Rect.AreaOnScreen.Center);
        Assert.False(GameServices.Notification.IsNotificationsDisabled());
    }

    [Fact]
    public void The_host_receives_the_player_at_one_event_after_the_other()
    {
        using var night = new LanternNight();
        night.GoTo(night.Dates.eventStartTime);
        foreach (var id in new[] { "event_lantern_wish", LanternNight.Id, "event_lantern_wish" })
        {
            if (LanternNight.Player.GetEntityWithGameEvent(id) == null)
                LanternNight.Player.CreateEntity().AddGameEvent(id, night.Dates.teaserStartTime, night.Dates.eventStartTime, night.Dates.eventEndTime);
            night.Game.Run(0.2f);
            Ui.ShowPopup(UIIDs.Popups.GAME_EVENT, new GameEventPopupProperties { eventId = id });
            night.Game.Run(0.5f);
            Assert.True(Popup.backContainer.Find("happy")?.ActiveInHierarchy, id);
            Ui.HideAllPopups();
            night.Game.Run(0.5f);
        }
    }

    [Fact]
    public void Events_begin_at_their_level_and_come_back_after_the_gifts()
    {
        using var night = new LanternNight();
        var player = LanternNight.Player;
        night.GoTo(night.Dates.eventStartTime);
        night.Event.Destroy();
        player.playerDataEntity!.ReplacePlayerLevel(GeneralVariablesConfig.Instance.eventsUnlockLevel - 1);
        night.Game.Step();
        Assert.Null(night.Event);
        player.playerDataEntity.ReplacePlayerLevel(GeneralVariablesConfig.Instance.eventsUnlockLevel);
        night.Game.Run(0.1f);
        Assert.Equal("started", StateOf(night.Event));

        night.GoTo(night.Dates.eventEndTime);
        night.Event!.Claim(all: false);
        night.Game.Run(0.1f);
        Assert.Null(night.Event);
        // The nights take turns, so the next one has other talks. It is announced when somebody tells the time again.
        night.LoseConnection();
        night.FindConnection();
        night.Game.Run(0.1f);
        var next = ConfigManager.GetConfigEntities(ConfigMatcher.EventConfig).MinBy(static record => record.eventConfig.eventStartDate)!;
        Assert.NotEqual(LanternNight.Id, next.id.value);
        Assert.InRange(next.eventConfig.eventStartDate - LanternNight.Now, 0, 4 * 24 * 3600);
        night.GoTo(next.eventConfig.eventStartDate);
        night.Game.Run(0.1f);
        Assert.Equal("started", StateOf(player.GetEntityWithGameEvent(next.id.value)));
    }

    /// <summary>Tiers 25, 35 and 50 are reached with 140 points; the others cost 10, 14 and 20 gems.</summary>
    [Theory]
    [InlineData("Just mine", 100, 3, 100)]
    [InlineData("All for", 100, 6, 56)]
    [InlineData("All for", 43, 0, 43)]
    public void Gifts_are_paid_once_even_when_the_game_is_killed(string answer, int gems, int tiers, int left)
    {
        using var night = new LanternNight();
        night.GoTo(night.Dates.eventStartTime);
        night.Event.AddEventProgression(140);
        night.Enter();
        LanternNight.Player.playerDataEntity!.GetUnlockedLands(LanternNight.Stage).unlockedIndices.Add(1);
        night.GoHome();
        night.GoTo(night.Dates.eventEndTime);
        Wallet.SetCurrency(Constants.Currencies.GEM, gems);
        GameServices.Data.SaveAll();
        night.Open();
        night.Game.Press("Open my gifts");
        night.Game.Run(1);
        var popup = Ui.SceneObject.GetInChildren<BuyGameEventRewardsPopup>()!;
        var button = answer == "Just mine" ? popup.noButton : popup.yesButton;
        night.Game.Touch(button.Rect.LocalToScreen(Vector2.Zero));
        if (tiers == 0)
        {
            // Too few gems: the shop opens, and nothing is lost.
            Assert.True(Ui.IsActive(UIIDs.Popups.SHOP));
            Assert.False(night.Event.hasClaimEventRewards);
            return;
        }
        night.Game.Step();
        GameServices.Data.SaveAll();
        night.Game.Restart(crash: true);
        night.WaitForServer();
        night.Game.Run(0.2f);

        Assert.Null(night.Event);
        // The gifts themselves hold gems: 3 in the second, 5 in the fourth, 15 in the last.
        Assert.Equal(left + (tiers == 3 ? 3 : 23), Wallet.GetCurrency(Constants.Currencies.GEM));
        Assert.False(GameServices.Data.DB.HasKey(LanternNight.Stage));
        Assert.Empty(LanternNight.Player.playerDataEntity!.GetUnlockedLands(LanternNight.Stage).unlockedIndices);
        Assert.Empty(night.Game.Faults);
    }

    [Fact]
    public void The_end_of_an_event_leads_home_to_the_gifts()
    {
        using var night = new LanternNight();
        night.GoTo(night.Dates.eventEndTime - 5);
        night.Open();
        night.Game.Press("To the river");
        night.Game.RunUntil(() => GameDriver.Contexts.game is { hasStage: true, stage.id: LanternNight.Stage } && night.Game.IsInCamp, "the river");
        night.Game.EnterCamp();
        night.GoTo(night.Dates.eventEndTime);
        night.Game.Run(0.5f);

        // Gifts are for the camp; who asks for them here is sent there.
        var gems = Wallet.GetCurrency(Constants.Currencies.GEM);
        night.Event.Claim(all: true);
        night.WaitForCamp();
        night.Game.Run(0.5f);
        Assert.NotNull(night.Event);
        Assert.Equal(gems, Wallet.GetCurrency(Constants.Currencies.GEM));
        Assert.Equal("ended", Popup.state.CurrentState);
        Assert.Null(LanternNight.Player.activeGameEventEntity);
        Assert.Empty(night.Game.Faults);
    }

    [Theory]
    [InlineData(0, 0f)]
    [InlineData(35, 1 + 5 / 40f)]
    [InlineData(460, 6)]
    [InlineData(1000, 6)]
    public void The_track_fills_tier_by_tier(int points, float tiers)
    {
        using var night = new LanternNight();
        night.GoTo(night.Dates.eventStartTime);
        night.Event.ReplaceEventProgression(points);
        Assert.Equal(tiers / 6, UIGameEventRewardProgression.GetProgress(night.Event, out _), 0.0001f);
    }

    [Fact]
    public void A_lost_connection_at_the_river_leads_home_and_costs_nothing()
    {
        using var night = new LanternNight();
        night.GoTo(night.Dates.eventStartTime);
        night.Enter();
        night.Event.ReplaceEventProgression(12);
        var things = Things();

        night.LoseConnection();
        night.Game.Host.Pause(true);
        night.Game.Host.Pause(false);
        night.WaitForCamp();
        night.Game.Run(0.5f);
        Assert.True(Ui.IsActive(UIIDs.Popups.GENERIC));

        night.FindConnection();
        night.Enter();
        Assert.Equal(12, night.Event.eventProgression.value);
        Assert.Equal(things, Things());
    }

    [Fact]
    public void A_connection_lost_on_the_way_to_the_river_leads_home_and_says_why()
    {
        using var night = new LanternNight();
        night.GoTo(night.Dates.eventStartTime);
        Backend.Current.StandIn.Get<StandInTime>().Fault = StandInFault.Unreachable;
        night.Event.isEnterGameEvent = true;
        night.Game.RunUntil(static () =>
        {
            Thread.Sleep(1); // the answer comes from another thread
            return Ui.IsActive(UIIDs.Popups.GENERIC);
        });
        Assert.True(GameDriver.Contexts.game.IsInCamp);
        Assert.Empty(night.Game.Faults);
    }

    /// <summary>On the way there, at the river and on the way back, closed or killed after its last save.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_game_can_end_at_any_moment_of_the_evening(bool crash)
    {
        using var night = new LanternNight();
        night.GoTo(night.Dates.eventStartTime);
        var camp = Things();
        night.Enter();
        var river = Things();
        night.Event.ReplaceEventProgression(12);
        GameServices.Data.SaveAll();
        for (var frames = 0; frames < 90; frames += 18)
        {
            night.Event.isExitGameEvent = true;
            End(frames);
            night.Event.isEnterGameEvent = true;
            End(frames);
            night.Enter();
            Assert.Equal(river, Things());
        }
        Assert.Empty(night.Game.Faults);

        void End(int frames)
        {
            for (var i = 0; i < frames; i++)
                night.Game.Step();
            night.Game.Restart(crash: crash);
            night.WaitForServer();
            night.Game.Run(0.1f);
            Assert.Equal(12, night.Event.eventProgression.value);
            Assert.Equal(camp, Things());
        }
    }

    [Fact]
    public void What_is_bought_at_the_river_comes_home_with_its_keeper()
    {
        using var night = new LanternNight();
        night.GoTo(night.Dates.eventStartTime);
        night.Enter();
        PurchaseExtensions.Deliver(GameDriver.Contexts, "vip_boost");
        night.Game.Run(0.1f);
        Assert.Empty(GameDriver.Contexts.game.GetEntitiesWithId("energy_wind"));
        night.GoHome();
        night.Game.Run(0.1f);
        Assert.True(GameDriver.Contexts.game.GetEntitiesWithId("energy_wind").Single().isIncomingItem);
    }

    [Fact]
    public void What_waited_at_the_river_waits_in_the_camp_when_the_night_is_over()
    {
        using var night = new LanternNight();
        night.GoTo(night.Dates.eventStartTime);
        night.Enter();
        GameServices.Entity.CreateCampObject("home_1", Vector2.Zero, isDead: false, spawnInIncomingItems: true);
        night.Game.Run(0.1f);
        Assert.Equal(1, Waiting());
        night.GoHome();
        Assert.Equal(0, Waiting());
        // Earlier games had a backpack there.
        var save = GameServices.Data.DB;
        save.Set(LanternNight.Stage, save.Get(LanternNight.Stage)!.Replace("\"IncomingItem\"", "\"InObjectStorage\""), flush: true);

        night.GoTo(night.Dates.eventEndTime);
        night.Event.Claim(all: false);
        night.Game.Run(0.1f);
        Assert.Equal(1, Waiting());
        GameServices.Data.SaveAll();
        night.Game.Restart(crash: true);
        Assert.Equal(1, Waiting());
        Assert.Empty(night.Game.Faults);

        static int Waiting() => GameDriver.Contexts.game.GetGroup(GameMatcher.IncomingItem).GetEntities().Count(static item => item.id.value == "home_1");
    }

    [Fact]
    public void A_story_that_ended_in_the_last_moment_has_ended()
    {
        using var night = new LanternNight();
        night.GoTo(night.Dates.eventStartTime);
        night.Enter();
        foreach (var talk in GameDriver.Contexts.quest.GetEntities())
            talk.Destroy();
        GameServices.Data.SaveAll();
        night.Game.Restart(crash: true);
        night.WaitForServer();
        night.Game.Run(0.1f);
        Assert.False(night.Event.isGameEventStoryEnded);

        night.Enter();

        Assert.True(night.Event.isGameEventStoryEnded);
        Assert.Equal("story_end", Popup.state.CurrentState);
    }

    [Fact]
    public void A_pack_of_an_event_comes_back_with_it()
    {
        using var night = new LanternNight();
        var config = ConfigManager.GetConfigEntity(LanternNight.Id)!.eventConfig;
        var first = config.eventStartDate - config.Delay;
        ConfigManager.LoadJSON($$"""
            { "lantern_pack": { "Info": { "name": "Candles" }, "ShopProductConfig": { "stageId": "{{LanternNight.Stage}}" },
              "TimedShopProductConfig": { "unlockEpoch": {{first + 3600}}, "duration": 86400 } } }
            """);
        Assert.True(config.Delay > 0);
        night.LoseConnection();
        night.FindConnection();
        night.GoTo(config.eventStartDate + 3599);
        Assert.Null(LanternNight.Player.GetEntityWithSpecialPack("lantern_pack"));
        night.GoTo(config.eventStartDate + 3602);
        night.Game.Run(0.1f);
        Assert.NotNull(LanternNight.Player.GetEntityWithSpecialPack("lantern_pack"));
    }

    [Fact]
    public void The_makers_need_not_wait_for_an_event()
    {
        using var night = new LanternNight();
        CreateGameEventSystem.CreateGameEvent(LanternNight.Id);
        CreateGameEventSystem.SkipEventTime(LanternNight.Id, 10);
        Expect("teaser");
        CreateGameEventSystem.SkipEventTeaser(LanternNight.Id);
        Expect("started");
        Assert.Equal(night.Dates.eventEndTime - night.Dates.eventStartTime, night.Event.gameEvent.eventEndTime - night.Event.gameEvent.eventStartTime);
        CreateGameEventSystem.AddEventProgression(LanternNight.Id, 30);
        Assert.Single(GameEventHelper.GetCompletedRewards(night.Event));
        CreateGameEventSystem.EndEvent(LanternNight.Id);
        Expect("ended");

        void Expect(string state)
        {
            night.Game.Run(0.1f);
            Assert.Equal(state, StateOf(night.Event));
        }
    }

    private static GameEventPopup Popup => Ui.SceneObject.GetInChildren<GameEventPopup>()!;

    private static UIGameEventEntry Entry => Ui.SceneObject.GetInChildren<UIGameEventEntry>()!;

    /// <summary>What lies on the board.</summary>
    private static string Things() => string.Join(' ', GameDriver.Contexts.game.GetGroup(GameMatcher.CampObject.NoneOf(GameMatcher.Destroyed)).GetEntities()
        .Select(static entity => entity.uniqueId.id).Order());

    private static string StateOf(PlayerEntity? gameEvent) => gameEvent == null ? "unknown"
        : string.Join('+', new[]
        {
            gameEvent.isGameEventTeaser ? "teaser" : "",
            gameEvent.isGameEventStarted ? "started" : "",
            gameEvent.isGameEventEnded ? "ended" : "",
        }.Where(static state => state != ""));
}
