using Hollowmarch.Engine;
using Quorvel.Framework;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>Whoever taps on and on, always on the same spot, pays what could be read there before the first tap, and nothing else.</summary>
public sealed class QuickTapTests
{
    private const int Taps = 8;

    private static readonly float[] Paces = [0.12f, 0.2f, 0.35f, 0.5f];

    /// <summary>What is tapped, each made anew for every pace.</summary>
    private static readonly OrderedDictionary<string, Func<GameDriver, Spot>> Spots = new()
    {
        ["a stump without energy"] = static game =>
        {
            SetEnergy(0);
            return new(Put("stump_1", PriceOf<OutOfEnergyPopup>(game, new OutOfEnergyPopupProperties(), static window => window.buyButton)));
        },
        ["the button of the camp's find without energy"] = static _ =>
        {
            SetEnergy(0);
            return new(Middle(Find<GlobalGeneratorButton>().button));
        },
        ["the price of energy"] = static game =>
        {
            SetEnergy(0);
            return new(Open<OutOfEnergyPopup>(game, new OutOfEnergyPopupProperties(), static window => window.buyButton), Gems: 10);
        },
        ["the price of energy without enough gems"] = static game =>
        {
            SetEnergy(0);
            GameServices.Wallet.SetCurrency(Constants.Currencies.GEM, 9);
            return new(Open<OutOfEnergyPopup>(game, new OutOfEnergyPopupProperties(), static window => window.buyButton));
        },
        ["an oak that has dropped everything"] = static game =>
        {
            var place = PriceOf<OutOfTapPopup>(game, new OutOfTapPopupProperties { entity = Empty(Vector2.Zero) }, static window => window.restockButton);
            return new(ScreenPoint(Empty(place)));
        },
        ["the price of a full oak"] = static game =>
            new(Open<OutOfTapPopup>(game, new OutOfTapPopupProperties { entity = Empty(Vector2.Zero) },
                static window => window.restockButton), Gems: GeneralVariablesConfig.Instance.tapCooldownSpeedUpCost),
        ["the refill of a selected oak"] = static game =>
        {
            GameDriver.Contexts.game.selectedCampObjectEntity?.RemoveSelectedCampObject();
            game.Step();
            Empty(Screen.Size / 2).ReplaceSelectedCampObject(false);
            game.Run(0.5f);
            return new(Middle(Find<SelectedObjectPanel>().speedUpButton.button), Gems: GeneralVariablesConfig.Instance.tapCooldownSpeedUpCost);
        },
        ["the button that splits a thing"] = static game =>
        {
            var thing = Put("firewood_4", Screen.Size / 2);
            game.Run(0.2f); // else there is nothing to touch yet
            game.Touch(thing);
            game.Run(0.5f);
            Assert.True(Find<SelectedObjectPanel>().splitObjectButton.button.IsActive);
            return new(Middle(Find<SelectedObjectPanel>().splitObjectButton.button));
        },
        ["the key of a chest"] = static game =>
        {
            GameDriver.Contexts.game.GetGroup(GameMatcher.ChestTimer).GetEntities().ToList().ForEach(static chest => chest.RemoveChestTimer());
            var chest = PutEntity("chest_1", Screen.Size / 2);
            game.Run(0.2f);
            GameDriver.Contexts.game.selectedCampObjectEntity?.RemoveSelectedCampObject();
            game.Touch(ScreenPoint(chest));
            game.Run(0.5f);
            UIManager.Instance!.HideAllPopups();
            game.Run(1);
            Assert.True(Find<SelectedObjectPanel>().unlockChestButton.IsActive);
            return new(Middle(Find<SelectedObjectPanel>().unlockChestButton), Unlocked: chest);
        },
        ["a chest that is being unlocked"] = static game =>
        {
            var chest = PutEntity("chest_1", Vector2.Zero);
            chest.isUnlockChestCmd = true;
            game.Run(0.2f);
            var place = PriceOf<TimedChestPopup>(game, new TimedChestPopupProperties { entity = chest }, static window => window.fastForwardButton);
            return new(Put("chest_1", place));
        },
        ["a bubble"] = static game =>
        {
            var place = PriceOf<UnlockDupePopup>(game, new UnlockDupePopupProperties { objectUid = Bubble(game, Vector2.Zero).uniqueId.id },
                static window => window.unlockButton);
            return new(ScreenPoint(Bubble(game, place)));
        },
        ["the price of a bubble"] = static game =>
        {
            var bubble = Bubble(game, Screen.Size / 2);
            game.Touch(ScreenPoint(bubble));
            game.Run(0.5f);
            return new(Middle(Find<SelectedObjectPanel>().unlockButton), Gems: bubble.GetDupeUnlockCost());
        },
        ["the sign of a fire that can be fed"] = static game =>
        {
            StoryFixture.Put("firewood_1", 2);
            var place = PriceOf<GeneratorPopup>(game, new GeneratorPopupProperties { entity = PutEntity("campfire_1", Screen.Size / 2) },
                static window => window.makeButton.Button);
            return new(SignOver(game, PutEntity("campfire_1", place)));
        },
        ["the clock of a busy fire"] = static game =>
        {
            var place = PriceOf<FinishGeneratorPopup>(game, new FinishGeneratorPopupProperties { entity = PutEntity("campfire_2", Screen.Size / 2) },
                static window => window.finishButton);
            var fire = PutEntity("campfire_2", place);
            fire.AddGenerating(1000, 0);
            return new(SignOver(game, fire));
        },
        ["a new level over mist with a price"] = static game =>
        {
            var level = GameDriver.Contexts.player.playerDataEntity!.playerLevel.value;
            PlayerLevelSystem.AddXp(PlayerLevelSystem.GetRequiredXpToLevelUp(level));
            var place = Open<LevelUpPopup>(game, new PopupProperties(), static window => window.levelUpButton.Button);
            PriceMist(place);
            var gift = ActionExtensions.GetActionContent(PlayerLevelSystem.GetLevelUpAction(level));
            return new(place, Gems: -(int)gift.GetValueOrDefault(Constants.Currencies.GEM));
        },
    };

    /// <summary>What a press costs, answers or takes away, made anew for every pace.</summary>
    private static readonly OrderedDictionary<string, Func<GameDriver, Comer>> Comers = new()
    {
        ["the price of energy"] = static game => InWindow<OutOfEnergyPopup>(game, new OutOfEnergyPopupProperties(), static window => window.buyButton),
        ["what is cooked"] = static game =>
        {
            StoryFixture.Put("firewood_1", 2);
            return InWindow<GeneratorPopup>(game, new GeneratorPopupProperties { entity = PutEntity("campfire_1", Screen.Size / 2) }, static window => window.makeButton.Button);
        },
        ["half of a thing"] = static game => InWindow<SplitObjectPopup>(game,
            new SplitObjectPopupProperties { objectUid = PutEntity("firewood_4", Screen.Size / 2).uniqueId.id }, static window => window.splitButton),
        ["the way back from there"] = static game => InWindow<SplitObjectPopup>(game,
            new SplitObjectPopupProperties { objectUid = PutEntity("firewood_4", Screen.Size / 2).uniqueId.id }, static window => window.cancelButton),
        ["the price of a full oak"] = static game =>
            InWindow<OutOfTapPopup>(game, new OutOfTapPopupProperties { entity = Empty(Screen.Size / 2) }, static window => window.restockButton),
        ["the end of a chest's time"] = static game =>
        {
            var chest = PutEntity("chest_1", Screen.Size / 2);
            chest.AddChestTimer(0, 1000);
            return InWindow<TimedChestPopup>(game, new TimedChestPopupProperties { entity = chest }, static window => window.fastForwardButton);
        },
        ["the price of a bubble"] = static game =>
            InWindow<UnlockDupePopup>(game, new UnlockDupePopupProperties { objectUid = Bubble(game, Screen.Size / 2).uniqueId.id }, static window => window.unlockButton),
        ["the end of a fire's work"] = static game =>
        {
            var fire = PutEntity("campfire_2", Screen.Size / 2);
            fire.AddGenerating(1000, 0);
            return InWindow<FinishGeneratorPopup>(game, new FinishGeneratorPopupProperties { entity = fire }, static window => window.finishButton);
        },
        ["a new level"] = static game =>
        {
            PlayerLevelSystem.AddXp(PlayerLevelSystem.GetRequiredXpToLevelUp(GameDriver.Contexts.player.playerDataEntity!.playerLevel.value));
            return InWindow<LevelUpPopup>(game, new PopupProperties(), static window => window.levelUpButton.Button);
        },
        ["the next pocket"] = static game => InWindow<ObjectStoragePopup>(game, new PopupProperties(), static window => window.buyButton),
        ["a ware"] = static game =>
        {
            FillShop(game);
            return InWindow<ShopPopup>(game, new PopupProperties(), static window =>
                window.SceneObject.GetAllInChildren<UIObjectShopItem>().First(static ware => ware.normalContainer.ActiveSelf).buyButton.Button);
        },
        ["new wares"] = static game =>
        {
            FillShop(game);
            return InWindow<ShopPopup>(game, new PopupProperties(), static window => window.SceneObject.GetInChildren<UIShopObjectOfferHeader>()!.objectOfferRefreshButton.Button);
        },
        ["a card of the day"] = static game =>
        {
            GameDriver.Contexts.player.playerDataEntity!.ReplaceDailyBonus(0, true, [.. Enumerable.Repeat("daily_more_coins", 9)], -1);
            return InWindow<DailyBonusPopup>(game, new PopupProperties(), static window => window.cards[4].Need<UIDailyBonusCard>().button);
        },
        ["news"] = static game => InWindow<GenericPopup>(game, new GenericPopupProperties { buttons = [new("Okay", ButtonColor.Blue, UIManager.Instance!.HideAllPopups)] },
            static window => window.SceneObject.GetInChildren<GenericButton>()!.button),
        ["a message before there are any screens"] = static game =>
        {
            var place = Middle(Tell());
            game.Run(1);
            game.Press("Okay");
            game.Run(1);
            return Of(place, Tell);

            static Button Tell()
            {
                PlainDialog.Show("Oh no!", "Your saved game cannot be read.", ("Okay", null));
                return Scene.Current.FindByName(PlainDialog.Name)!.GetInChildren<Button>()!;
            }
        },
        ["land for sale"] = static game =>
        {
            GameDriver.Contexts.player.playerDataEntity!.metrics.data.purchasedStoreProducts?.Clear(); // it is sold once a day
            return InWindow<PremiumLandPopup>(game, new PremiumLandPopupProperties { iapConfigId = "land_willow_isle" }, static window => window.buyButton.Button);
        },
        ["the way out of a talk"] = static game =>
        {
            var talk = new DialoguePopupProperties { dialogueId = "Dialogues/talk_lantern_1" };
            var place = Open<DialoguePopup>(game, talk, static window => window.skipButton);
            UIManager.Instance!.HideAllPopups();
            game.Run(1);
            return Of(place, () =>
            {
                UIManager.Instance.ShowPopup(UIIDs.Popups.DIALOGUE, talk);
                game.Run(1);
                Find<DialoguePopup>().text.CancelAnimation();
                return Find<DialoguePopup>().skipButton;
            });
        },
        ["an answer"] = static game =>
        {
            var (place, choices) = (Middle(FindAnswer(game)!), Find<DialoguePopup>().choices);
            UIManager.Instance!.HideAllPopups();
            game.Run(1);
            return new(place, () => FindAnswer(game, isThere: false), () => choices.GetElements().FirstOrDefault()?.Get<UIDialogueChoice>(),
                () => Find<DialoguePopup>().CurrentLine?.choices == null);
        },
        ["what a maker wants next"] = static game =>
        {
            GameDriver.Put("garden_3");
            game.Run(0.2f);
            var first = Fill();
            var place = Open<OrderBoardPopup>(game, new PopupProperties(), static board => board.orderList[0].Need<OrderNote>().showButton);
            return Of(place, () =>
            {
                game.RunUntil(() => Order() is { } order && order != first, "the next order");
                Fill();
                return Find<OrderBoardPopup>().orderList[0].Need<OrderNote>().showButton;
            });

            static QuestEntity? Order() => GameDriver.Contexts.quest.GetGroup(QuestMatcher.AutoGeneratedOrder).GetEntities().SingleOrDefault();

            static QuestEntity Fill()
            {
                foreach (var (id, count) in Order()!.objectConsumeQuest.objects)
                    StoryFixture.Put(id, count);
                return Order()!;
            }
        },
        ["the refill of a selected oak"] = static game =>
        {
            GameDriver.Contexts.game.selectedCampObjectEntity?.RemoveSelectedCampObject();
            var oak = Empty(Screen.Size / 2);
            var button = Select();
            game.Run(1);
            var place = Middle(button);
            oak.RemoveSelectedCampObject();
            game.Run(1);
            return Of(place, Select);

            Button Select()
            {
                oak.ReplaceSelectedCampObject(false);
                game.Step();
                return Find<SelectedObjectPanel>().speedUpButton.button;
            }
        },
        ["a wish that has just become possible"] = static game =>
        {
            StoryFixture.Task("talk_tea_2", ("berries_2", 1));
            game.Run(2);
            var give = UIManager.Instance!.SceneObject.GetAllInChildren<UITaskEntry>().Last().showButton;
            return new(Middle(give), static () => GameDriver.Put("berries_2"), () => give, static () => GameDriver.Contexts.game.GetEntitiesWithId("berries_2").Length == 0);
        },
        ["what the camp has found"] = static game =>
        {
            GameDriver.Contexts.game.ReplaceGlobalGenerator(0, true, false);
            game.Run(0.7f);
            var button = Find<GlobalGeneratorButton>().button;
            return new(Middle(button), static () => GameDriver.Contexts.game.ReplaceGlobalGenerator(0, true, true), () => button,
                static () => !GameDriver.Contexts.game.globalGenerator.isReady);
        },
        ["mist"] = static game =>
        {
            var tile = PriceMist(Screen.Size / 2);
            game.Run(0.2f);
            return new(ScreenPoint(tile), static () => { }, () => ((TileViewController)tile.view.controller).tapToBuyText, () => !tile.hasLockedTile);
        },
        ["the loss of everything"] = static game =>
        {
            var place = Middle(Ask());
            game.Press("CANCEL");
            game.Run(1);
            return Of(place, Ask);

            Button Ask()
            {
                if (PrivacyShade.Current != null)
                    game.Press("CANCEL");
                AskToDelete(game, 0);
                return PrivacyShade.Current!.SceneObject.GetInChildren<DeleteMyDataDialog>()!.yesButton;
            }
        },
    };

    public static TheoryData<string> NamesOfComers => new(Comers.Keys);

    public static TheoryData<string, int, int> Cases => new(Spots.Keys.SelectMany(static spot => ((string, int, int)[])[(spot, 720, 1560), (spot, 1600, 900)]));

    [Theory]
    [MemberData(nameof(Cases))]
    public void Taps_on_one_spot_cost_nothing_that_was_not_seen_before(string spot, int width, int height)
    {
        using var game = new GameDriver(width: width, height: height);
        var isReached = false;
        foreach (var pace in Paces)
        {
            GameServices.Wallet.SetCurrency(Constants.Currencies.GEM, 100);
            GameServices.Wallet.SetCurrency(Constants.Currencies.GOLD, 1000);
            game.Run(0.7f);
            var (place, gems, unlocked) = Spots[spot](game);
            var before = Holdings();
            for (var i = 0; i < Taps; i++)
            {
                game.Touch(place);
                game.Run(pace);
                isReached |= gems != 0 || unlocked?.hasChestTimer == true || UIManager.Instance!.HasActivePopup;
            }
            game.Run(1);

            var after = Holdings();
            var isFair = after.gems == before.gems - gems && after.coins >= before.coins && after.things >= before.things;
            Assert.True(isFair, $"A tap each {pace} s: {before} became {after}");
            UIManager.Instance!.HideAllPopups();
        }
        Assert.True(isReached, "Nothing is there to be tapped");
    }

    /// <summary>The hand taps there already when it comes, soon after a press or just before the next one, and goes on, slowly or quickly.</summary>
    [Theory]
    [MemberData(nameof(NamesOfComers))]
    public void What_looks_ready_answers_and_what_is_faint_takes_no_press(string name)
    {
        using var game = new GameDriver();
        foreach (var (pace, pause) in ((float, float)[])[(0.2f, 0), (0.3f, 0), (0.4f, 0), (0.5f, 0), (0.6f, 0), (0.8f, 0), (0.8f, 0.4f), (0.8f, 0.7f)])
        {
            GameServices.Wallet.SetCurrency(Constants.Currencies.GEM, 1000);
            GameServices.Wallet.SetCurrency(Constants.Currencies.GOLD, 1000);
            var comer = Comers[name](game);
            game.Touch(comer.Place);
            game.Run(name == "mist" ? 0 : pause); // that has asked at once
            comer.Bring();
            var (seen, before) = (-1.0, Holdings());
            Run(0.05f);
            for (var presses = 1; !comer.IsTaken(); presses++)
            {
                Assert.True(presses * pace < 4, $"A press each {pace} s is never taken");
                Run(presses > 1 ? pace - 2 / 60f : pace - pause);
                var looksReady = LooksReady(comer.Face());
                game.Host.Touch(0, comer.Place);
                game.Step();
                game.Host.Release(0, comer.Place);
                game.Step();
                Assert.True(looksReady == comer.IsTaken(), $"A press each {pace} s: number {presses} met what looked {(looksReady ? "ready, and was not" : "faint, and was")} taken");
            }
            Assert.True(Time.UnscaledNow - seen > 0.5, $"A press each {pace} s took what had just come");
            game.Run(0.7f);
            Assert.True(before != Holdings() || comer.Face() is not { IsActive: true }, $"Nothing comes of a press each {pace} s");
            UIManager.Instance!.HideAllPopups();
            game.Run(1);

            void Run(float seconds)
            {
                for (var end = Time.UnscaledNow + seconds; Time.UnscaledNow < end; game.Step())
                {
                    if (seen < 0 && comer.Face() is { IsActive: true })
                        seen = Time.UnscaledNow;
                }
            }
        }
    }

    /// <summary>The machine is busy for a moment. Nobody has seen the button meanwhile, and all presses are heard at once afterwards.</summary>
    [Theory]
    [InlineData("the price of energy")]
    [InlineData("what the camp has found")]
    [InlineData("mist")]
    public void Presses_made_while_the_game_stood_still_take_nothing(string name)
    {
        using var game = new GameDriver();
        GameServices.Wallet.SetCurrency(Constants.Currencies.GEM, 1000);
        GameServices.Wallet.SetCurrency(Constants.Currencies.GOLD, 1000);
        var comer = Comers[name](game);
        game.Touch(comer.Place);
        comer.Bring();
        game.Step();
        for (var i = 0; i < 8; i++)
        {
            game.Host.Touch(0, comer.Place);
            game.Host.Release(0, comer.Place);
        }
        game.Step(2);
        for (var i = 0; i < 16; i++)
            game.Step();
        Assert.False(comer.IsTaken());
        for (var i = 0; i < 8; i++)
            game.Step(0.2f); // so slow a machine is used to it
        game.Touch(comer.Place);
        Assert.True(comer.IsTaken());
    }

    /// <summary>The offer's time ends while a finger rests on one of its wares.</summary>
    [Fact]
    public void A_held_press_buys_nothing_that_came_under_it()
    {
        using var game = new GameDriver();
        GameDriver.Contexts.player.playerDataEntity!.discoveryBook.discoveredObjects.AddRange(["mushroom_2", "flower_1", "flower_2", "stone_1", "shell_1"]);
        FillShop(game);
        GameServices.Wallet.SetCurrency(Constants.Currencies.GOLD, 1000);
        UIManager.Instance!.ShowPopup(UIIDs.Popups.SHOP);
        game.Run(2);
        var place = Middle(UIManager.Instance.SceneObject.GetAllInChildren<UIObjectShopItem>()[0].buyButton.Button);
        game.Host.Touch(0, place);
        game.Step();
        GameDriver.Contexts.player.shopObjectOfferEntity!.isRefreshShopObjectOffer = true;
        game.Run(1.5f);
        game.Host.Release(0, place);
        game.Run(0.2f);
        Assert.Equal(1000, GameServices.Wallet.GetCurrency(Constants.Currencies.GOLD));
    }

    /// <summary>The stump that has asked for energy lies beside the window, so the hand that closes it asks again.</summary>
    [Fact]
    public void A_window_does_not_come_and_go_under_a_tapping_hand()
    {
        using var game = new GameDriver();
        SetEnergy(0);
        var (place, opened) = (Put("stump_1", new Vector2(0.5f, 0.9f) * Screen.Size), 0);
        UIManager.Instance!.OnPopupOpened += _ => opened++;
        for (var taps = 0; taps < 40; taps++)
        {
            game.Touch(place);
            game.Run(0.2f);
        }
        Assert.Equal(2, opened);
        game.Run(1);
        game.Touch(place);
        Assert.False(UIManager.Instance.IsOpen(UIIDs.Popups.OUT_OF_ENERGY));
    }

    /// <summary>Each of the two buttons lies where the other one was.</summary>
    [Fact]
    public void Two_windows_do_not_open_each_other_for_ever()
    {
        using var game = new GameDriver(width: 720, height: 1560);
        GameDriver.Contexts.player.playerDataEntity!.ReplaceDailyBonus(5000, false, null, -1);
        UIManager.Instance!.ShowPopup(UIIDs.Popups.SHOP);
        game.Run(1);
        var opened = 0;
        UIManager.Instance.OnPopupOpened += _ => opened++;
        var row = Find<UIShopDailyBonusItem>().SceneObject.Rect.AreaOnScreen;
        for (var taps = 0; taps < 60; taps++)
        {
            game.Touch(row.Center);
            game.Run(0.25f);
        }
        Assert.InRange(opened, 1, 6);
    }

    [Fact]
    public void A_press_that_has_begun_too_soon_does_not_pay_for_mist()
    {
        using var game = new GameDriver();
        GameServices.Wallet.SetCurrency(Constants.Currencies.GOLD, 1000);
        var tile = PriceMist(Screen.Size / 2);
        game.Run(0.2f);
        game.Touch(ScreenPoint(tile));
        game.Run(ButtonRest.Price - 0.05f);
        game.Host.Touch(0, ScreenPoint(tile));
        game.Run(0.1f);
        game.Host.Release(0, ScreenPoint(tile));
        game.Run(0.1f);
        Assert.True(tile.hasLockedTile);
    }

    /// <summary>A message and a talk go with a tap, and many click twice.</summary>
    [Theory]
    [InlineData(null)]
    [InlineData("Dialogues/talk_fire_1")]
    public void A_double_click_on_what_leaves_uses_nothing_below(string? talk)
    {
        using var game = new GameDriver();
        GenericPopup.ShowGenericPopup("News", "The pot is on the fire.", "Okay");
        game.Run(1);
        var place = Middle(Find<GenericPopup>().SceneObject.GetInChildren<GenericButton>()!.button);
        Put("stump_1", place);
        if (talk != null)
        {
            UIManager.Instance!.HideAllPopups();
            UIManager.Instance.ShowPopup(UIIDs.Popups.DIALOGUE, new DialoguePopupProperties { dialogueId = talk });
            game.Run(1);
        }
        var energy = GameServices.Wallet.GetCurrency(Constants.Currencies.ENERGY);

        while (UIManager.Instance!.HasActivePopup)
            Tap();
        Tap();

        Assert.False(UIManager.Instance.HasActivePopup);
        Assert.Equal(energy, GameServices.Wallet.GetCurrency(Constants.Currencies.ENERGY));

        void Tap()
        {
            game.Touch(place);
            game.Run(0.3f);
        }
    }

    [Fact]
    public void A_double_click_on_a_plain_message_uses_nothing_below()
    {
        using var game = new GameDriver();
        PlainDialog.Show("News", "The pot is on the fire.", ("Okay", null));
        game.Run(1);
        var place = Middle(Scene.Current.FindByName(PlainDialog.Name)!.GetInChildren<Button>()!);
        Put("stump_1", place);
        var energy = GameServices.Wallet.GetCurrency(Constants.Currencies.ENERGY);
        game.Touch(place);
        game.Run(0.3f);
        Assert.False(PlainDialog.IsOpen);
        game.Touch(place);
        game.Run(0.3f);
        Assert.Equal(energy, GameServices.Wallet.GetCurrency(Constants.Currencies.ENERGY));
        game.Run(0.7f);
        game.Touch(place);
        game.Run(0.3f);
        Assert.Equal(energy - 1, GameServices.Wallet.GetCurrency(Constants.Currencies.ENERGY));
    }

    /// <summary>Many click everything twice, and a fingertip does not meet the same spot again.</summary>
    [Theory]
    [InlineData(0.1f, 0)]
    [InlineData(0.25f, 30)]
    [InlineData(0.4f, 90)]
    public void A_double_click_answers_nothing_that_it_has_brought(float pause, float aside)
    {
        using var night = new LanternNight(1600, 900);
        var game = night.Game;
        night.GoTo(night.Dates.eventEndTime);
        night.Event.ReplaceEventProgression(35);
        night.Open();
        DoubleClick("Open my gifts", pause);
        Assert.True(UIManager.Instance!.IsActive(UIIDs.Popups.BUY_GAME_EVENT_REWARDS));

        GameDriver.Contexts.player.playerDataEntity!.discoveryBook.discoveredObjects.AddRange(["firewood_1", "firewood_2", "firewood_3", "mushroom_1"]);
        GameDriver.Contexts.player.isCreateShopObjectOffer = true;
        GameServices.Wallet.SetCurrency(Constants.Currencies.GEM, 20);
        UIManager.Instance.HideAllPopups();
        game.Run(1);
        UIManager.Instance.ShowPopup(UIIDs.Popups.SHOP);
        game.Run(1);
        DoubleClick(Find<UIShopObjectOfferHeader>().objectOfferRefreshButton.Label.Text, pause);
        Assert.Equal(20 - GeneralVariablesConfig.Instance.shopObjectOfferRefreshCurrencyAmount, GameServices.Wallet.GetCurrency(Constants.Currencies.GEM));

        UIManager.Instance.HideAllPopups();
        AskToDelete(game);
        DoubleClick("YES", pause);
        Assert.DoesNotContain(Scene.Current.RootObjects, static root => root.GetInChildren<DeletedDataDialog>() != null);

        void DoubleClick(string text, float pause)
        {
            game.Press(text);
            game.Run(pause);
            game.Touch(Input.Pointer + new Vector2(aside, 0));
            game.Run(1);
        }
    }

    private static (double gems, double coins, int things) Holdings() => (
        GameServices.Wallet.GetCurrency(Constants.Currencies.GEM), GameServices.Wallet.GetCurrency(Constants.Currencies.GOLD),
        GameDriver.Contexts.game.GetGroup(GameMatcher.AllOf(GameMatcher.CampObject, GameMatcher.GridElement).NoneOf(GameMatcher.DeadObject)).Count);

    /// <param name="read">For so many seconds.</param>
    private static void AskToDelete(GameDriver game, float read = ButtonRest.Loss + 0.1f)
    {
        UIManager.Instance!.ShowPopup(UIIDs.Popups.SETTINGS);
        game.Run(1);
        game.Press("Privacy");
        game.Run(1);
        game.Press("DELETE MY DATA");
        game.Run(read);
    }

    private static void SetEnergy(double amount) => GameServices.Wallet.SetCurrency(Constants.Currencies.ENERGY, amount);

    /// <summary>Places an awake thing on the free cell that is nearest to a point of the screen.</summary>
    private static Vector2 Put(string id, Vector2 near) => ScreenPoint(PutEntity(id, near));

    private static GameEntity PutEntity(string id, Vector2 near)
    {
        var camp = GameDriver.Contexts.game.stageGridEntity!.grid.grid;
        var cell = camp.Presenter.GetGridPosition(WorldCamera.Main!.ScreenToWorld(near));
        return GameServices.Entity.CreateCampObject(id, CampGridHelper.GetPlaceableEmptyCell(cell, Vector2Int.One)!.Value, isDead: false)!;
    }

    /// <summary>Covers a cell with mist that costs coins.</summary>
    private static GameEntity PriceMist(Vector2 place)
    {
        var camp = GameDriver.Contexts.game.stageGridEntity!.grid.grid;
        camp.Get(EntityGrid.TILES, camp.Presenter.GetGridPosition(WorldCamera.Main!.ScreenToWorld(place)), out var tile);
        if (!tile!.hasLockedTile)
            tile.AddLockedTile(1, 0, null);
        tile.ReplaceFogClearRequirement(Constants.Currencies.GOLD, 500);
        tile.isUnlockable = true;
        return tile;
    }

    private static void FillShop(GameDriver game)
    {
        GameDriver.Contexts.player.playerDataEntity!.discoveryBook.discoveredObjects.AddRange(["firewood_1", "firewood_2", "firewood_3", "mushroom_1"]);
        GameDriver.Contexts.player.isCreateShopObjectOffer = !GameDriver.Contexts.player.hasShopObjectOffer;
        game.Run(0.2f);
    }

    /// <summary>Reads a talk up to its first question.</summary>
    /// <param name="isThere">Waits until it can be answered.</param>
    private static UIDialogueChoice? FindAnswer(GameDriver game, bool isThere = true)
    {
        var talk = Find<DialoguePopup>();
        UIManager.Instance!.ShowPopup(talk.ID, new DialoguePopupProperties { dialogueId = "Dialogues/talk_lantern_1" });
        game.Run(1);
        for (; talk.CurrentLine!.choices == null; game.Run(0.6f))
            talk.nextButton.Click();
        if (isThere)
            game.Run(4);
        return talk.choices.GetElements()[0].Get<UIDialogueChoice>();
    }

    private static GameEntity Empty(Vector2 near)
    {
        var oak = PutEntity("tree_3", near);
        oak.ReplaceTapCounter(4, 0);
        oak.ReplaceTapCooldown(500);
        return oak;
    }

    private static GameEntity Bubble(GameDriver game, Vector2 near)
    {
        var bubble = PutEntity("bubble_1", near);
        bubble.AddDuplicateObject("firewood_5", 60, Constants.Currencies.GEM);
        game.Run(0.2f);
        return bubble;
    }

    private static Vector2 ScreenPoint(GameEntity thing) => WorldCamera.Main!.WorldToScreen(thing.position.value);

    private static Vector2 Open<T>(GameDriver game, PopupProperties properties, Func<T, Behaviour> button) where T : class, IPopup
    {
        var window = Find<T>();
        UIManager.Instance!.ShowPopup(window.ID, properties);
        game.Run(1);
        return Middle(button(window));
    }

    private static Comer InWindow<T>(GameDriver game, PopupProperties properties, Func<T, Button> find) where T : class, IPopup
    {
        var place = Open(game, properties, find);
        UIManager.Instance!.HideAllPopups();
        game.Run(1);
        return Of(place, () =>
        {
            UIManager.Instance.ShowPopup(Find<T>().ID, properties);
            return find(Find<T>());
        });
    }

    private static Comer Of(Vector2 place, Func<Button> bring)
    {
        var (button, isTaken) = (default(Button), false);
        return new(place, () =>
        {
            button = bring();
            button.Clicked += () => isTaken = true;
        }, () => button, () => isTaken);
    }

    /// <summary>Where a window will show its price.</summary>
    private static Vector2 PriceOf<T>(GameDriver game, PopupProperties properties, Func<T, Behaviour> button) where T : class, IPopup
    {
        var place = Open(game, properties, button);
        UIManager.Instance!.HideAllPopups();
        game.Run(0.5f);
        return place;
    }

    private static Vector2 SignOver(GameDriver game, GameEntity fire)
    {
        game.Run(0.3f);
        return UIManager.Instance!.SceneObject.GetAllInChildren<GeneratorContextUI>().Select(static sign => Middle(sign.fillButton))
            .MinBy(place => Vector2.Distance(place, ScreenPoint(fire)));
    }

    private static Vector2 Middle(Behaviour button) => button.Rect.LocalToScreen(button.Rect.Rect.Center);

    private static T Find<T>() where T : class => UIManager.Instance!.SceneObject.GetAllInChildren<T>(includeInactive: true).Single();

    private static bool LooksReady(Behaviour? part)
    {
        for (var place = part is { IsActive: true } ? part.SceneObject : null; place != null; place = place.Parent)
        {
            if (place.Get<CanvasGroup>() is { Alpha: < 1 })
                return false;
        }
        return part is { IsActive: true };
    }

    /// <summary>What comes where somebody taps.</summary>
    /// <param name="Face">What is seen of it.</param>
    private sealed record Comer(Vector2 Place, Action Bring, Func<Behaviour?> Face, Func<bool> IsTaken);

    /// <param name="Gems">The price that can be read there; a gift is below 0.</param>
    /// <param name="Unlocked">The chest whose lock is there. All other spots open a window, if they cost nothing.</param>
    private readonly record struct Spot(Vector2 Place, int Gems = 0, GameEntity? Unlocked = null);
}
