using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>New keepers meet the tutorial. Pictures of its steps land in artifacts/gallery, to be looked at.</summary>
public sealed class TutorialPlayTests(ITestOutputHelper output)
{
    private static PlayerEntity Player => GameDriver.Contexts.player.playerDataEntity!;

    private static bool IsShopOpen => UIManager.Instance!.SceneObject.GetInChildren<CampPanel>()!.shopButton.IsActive;

    [Theory]
    [InlineData(Novice.Temper.Obedient, 1125, 2436)]
    [InlineData(Novice.Temper.Impatient, 1280, 720)]
    [InlineData(Novice.Temper.Contrary, 1125, 2000)]
    internal void Everybody_knows_the_game_within_three_minutes(Novice.Temper temper, int width, int height)
    {
        using var game = new GameDriver(width: width, height: height, hasTutorial: true);
        var novice = new Novice(game, temper);
        var (start, merged, tapped, delivered) = (Time.Now, false, false, false);
        Assert.False(IsShopOpen);
        TutorialEvents.OnMerged.AddListener((_, _) => Note(ref merged, "merged"));
        TutorialEvents.OnObjectDoubleTapped.AddListener((_, _) => Note(ref tapped, "tapped"));
        TutorialEvents.OnDailyQuestClaimed.AddListener((_, _) => Note(ref delivered, "delivered"));
        novice.Saw += step =>
        {
            output.WriteLine($"{Time.Now - start:0} s: sees {step}");
            Look(game, step);
        };

        while (Time.Now - start < 180 && !(merged && tapped && delivered && Player.playerLevel.value > 1))
            novice.Act();

        output.WriteLine($"{Time.Now - start:0} s: level {Player.playerLevel.value}, {string.Join(", ", AppServices.Tutorial.TutorialData.completedGroup)}");
        Assert.Equal((true, true, true, true), (merged, tapped, delivered, Player.playerLevel.value > 1));
        Assert.Empty(game.Faults);

        void Note(ref bool done, string what)
        {
            if (!done)
                output.WriteLine($"{Time.Now - start:0} s: {what}");
            done = true;
        }
    }

    /// <summary>She speaks of it in the talk that lifts the mist from her garden.</summary>
    [Fact]
    public void Tansys_shop_opens_with_her_garden()
    {
        using var game = new GameDriver(hasTutorial: true);
        LeaveOnly("Shop", "Lands");
        UnlockFogActionSystem.UnlockNextFog();
        game.Run(3);
        Assert.False(IsShopOpen);
        UnlockFogActionSystem.UnlockNextFog();
        game.RunUntil(static () => IsShopOpen, "the shop");
    }

    [Fact]
    public void Whoever_does_something_else_is_left_alone_for_a_while()
    {
        using var game = new GameDriver(hasTutorial: true);
        game.RunUntil(static () => Novice.Step == "merge_1", "the first hint");
        game.Run(1);
        var stump = GameDriver.Contexts.game.GetEntitiesWithId("stump_1").Single();
        game.Touch(stump.gridElement.position);
        game.Run(0.5f);
        Assert.Equal(("", stump), (Novice.Step, GameDriver.Contexts.game.selectedCampObjectEntity));
        game.Run(5);
        Assert.Equal("merge_1", Novice.Step);
        game.Run(60);
        Assert.Equal("merge_1", Novice.Step);
    }

    /// <summary>The fire burns twigs, the shop takes them, the backpack too. What the stump gives then wakes the one that sleeps.</summary>
    [Theory]
    [InlineData(1125, 2436)]
    [InlineData(1280, 800)]
    public void Whoever_wastes_the_first_things_is_led_back_each_time(int width, int height)
    {
        const string merge = "Drag one twig onto the other.", tap = "Need more twigs? Tap the stump.", give = "Just what I wanted! Press \"Give\".";
        using var game = new GameDriver(width: width, height: height, hasTutorial: true);
        var novice = new Novice(game, Novice.Temper.Obedient);
        for (var time = 0; time < 2; time++)
        {
            Assert.Equal(merge, Read());
            Waste("firewood_1");
            Assert.Equal(tap, Read());
            novice.Act();
        }
        Assert.Equal(merge, Read());
        novice.Act();
        Assert.Equal(give, Read());
        Waste("firewood_2");
        for (var twigs = 0; twigs < 2; twigs++)
        {
            Assert.Equal(tap, Read());
            novice.Act();
        }
        Assert.Equal(merge, Read());
        novice.Act();
        Assert.Equal(give, Read());
        Store(game, "firewood_2");
        Assert.Equal("You have some in the backpack. Tap it.", Read());

        string Read()
        {
            game.Run(1); // the last one fades
            game.RunUntil(static () => Novice.Hint != null, "a hint");
            return Novice.Hint!.card.SceneObject.GetInChildren<Label>()!.Text!;
        }
    }

    /// <summary>Nothing can be made without energy. Later there are twigs again, wherever they come from, and no other lesson has had a turn.</summary>
    [Fact]
    public void A_lesson_that_has_found_nothing_for_long_comes_back()
    {
        using var game = new GameDriver(hasTutorial: true);
        LeaveOnly("Merge");
        Waste("firewood_1");
        GameServices.Wallet.SetCurrency(Constants.Currencies.ENERGY, 0);
        game.RunUntil(static () => Novice.Hint != null, "the bolt that gives some");
        Waste("energy_2");
        game.Run(40);
        Assert.Equal("", Novice.Step);
        GameDriver.Put("firewood_1");
        GameDriver.Put("firewood_1");
        game.RunUntil(static () => Novice.Step == "merge_1", "the lesson");
    }

    /// <summary>In a wide window all things are in sight, and nobody has to drag the ground. Windows and talks may come while the lesson searches.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_lesson_without_anything_to_show_lets_others_speak_and_comes_back_when_there_is(bool hasWindows)
    {
        using var game = new GameDriver(width: 1280, height: 800, hasTutorial: true);
        LeaveOnly("Ground", "Isle", "Feed");
        for (var time = 1; time < 200 && Novice.Step == ""; time++)
        {
            game.Run(1);
            if (!hasWindows || time % 27 > 0)
                continue;
            UIManager.Instance!.ShowPopup(UIIDs.Popups.SETTINGS);
            game.Run(1);
            UIManager.Instance.HideAllPopups();
        }
        Assert.Equal("feed_1", Novice.Step);
        AppServices.Tutorial.RemoveGraph("Feed");
        GameDriver.Contexts.game.cameraEntity!.Show(new Vector2(-13, 0), Constants.Game.ZOOM);
        game.Run(1);
        for (var time = 0; time < 60 && Novice.Step == ""; time++)
            game.Run(1);
        Assert.Equal("ground_1", Novice.Step);
    }

    /// <summary>The board is full of what the backpack does not take, and all of it is in sight.</summary>
    [Fact]
    public void Two_lessons_without_anything_to_show_let_a_third_speak()
    {
        using var game = new GameDriver(width: 1280, height: 800, hasTutorial: true);
        LeaveOnly("storage_tutorial", "Ground", "Isle", "Feed");
        while (GameDriver.Contexts.game.GetGroup(GameMatcher.Empty).Count > 0)
        {
            GameDriver.Put("stump_1");
            game.Step();
        }
        foreach (var thing in GameDriver.Contexts.game.GetGroup(GameMatcher.CampObject).GetEntities())
            thing.isCannotStoreInStorage = true;
        for (var time = 0; time < 200 && Novice.Step == ""; time++)
            game.Run(1);
        Assert.Equal("feed_1", Novice.Step);
    }

    /// <summary>A tap elsewhere takes the question back, so there is no mist to be tapped again.</summary>
    [Fact]
    public void Whoever_has_asked_mist_for_its_price_and_left_it_hears_the_next_lessons()
    {
        using var game = new GameDriver(width: 1280, height: 800, hasTutorial: true);
        LeaveOnly("Fog", "Lands", "Feed");
        UnlockFogActionSystem.UnlockNextFog();
        Player.ReplacePlayerLevel(2);
        GameServices.Wallet.SetCurrency(Constants.Currencies.GOLD, 20);
        game.RunUntil(static () => Novice.Step == "fog_1", "the mist");
        game.Touch(Novice.Hint!.target()!.Value.Center);
        game.Run(2);
        game.Touch(GameDriver.Contexts.game.GetEntitiesWithId("stump_1").Single().gridElement.position);
        for (var time = 0; time < 200 && Novice.Step != "feed_1"; time++)
            game.Run(1);
        Assert.Equal("feed_1", Novice.Step);
    }

    [Fact]
    public void What_comes_with_a_gift_and_was_out_of_sight_comes_with_the_next_one()
    {
        using var game = new GameDriver(width: 800, height: 1200, hasTutorial: true);
        LeaveOnly("Isle");
        GameDriver.Put("home_2");
        game.Run(5);
        var camera = GameDriver.Contexts.game.cameraEntity!;
        Vector2 home = camera.position.value;
        camera.Show(new Vector2(16.7f, 10.4f), Constants.Game.ZOOM);
        TakeGift(game);
        game.Run(30);
        TakeGift(game);
        camera.Show(home, Constants.Game.ZOOM);
        game.RunUntil(static () => Novice.Step == "isle_1", "the isle");
    }

    [Fact]
    public void Whoever_has_looked_elsewhere_for_long_soon_hears_the_lesson_again()
    {
        using var game = new GameDriver(width: 600, height: 1000, hasTutorial: true);
        game.RunUntil(static () => Novice.Step == "merge_1", "the lesson");
        var camera = GameDriver.Contexts.game.cameraEntity!;
        Vector2 home = camera.position.value;
        camera.Show(new Vector2(-13, 0), Constants.Game.ZOOM);
        game.Run(27);
        camera.Show(home, Constants.Game.ZOOM);
        game.Run(4);
        Assert.Equal("merge_1", Novice.Step);
    }

    [Fact]
    public void Whoever_stores_the_stump_hears_where_it_is()
    {
        using var game = new GameDriver(hasTutorial: true);
        LeaveOnly("Stump");
        game.RunUntil(static () => Novice.Step == "stump_tap_1", "the hint");
        Store(game, "stump_1");
        game.RunUntil(static () => Novice.Hint?.card.SceneObject.GetInChildren<Label>()!.Text == "It is in the backpack. Tap it.", "the backpack");
    }

    /// <summary>Nobody can speak of the embers to them, or only for a moment again and again.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_stores_the_embers_or_merges_twigs_at_once_hears_of_the_board_of_orders(bool storesEmbers)
    {
        using var game = new GameDriver(width: 1280, height: 800, hasTutorial: true);
        LeaveOnly("Feed", "Orders");
        GameDriver.Put("garden_3");
        if (storesEmbers)
            Store(game, "campfire_1");
        Waste("firewood_1");
        for (var pairs = 0; pairs < 10 && Novice.Step == ""; pairs++)
        {
            GameEntity first = GameDriver.Put("firewood_1"), second = GameDriver.Put("firewood_1");
            game.Step();
            game.Drag(GameDriver.ScreenPoint(first.gridElement.position), GameDriver.ScreenPoint(second.gridElement.position));
            game.Run(10);
        }
        Assert.Equal("orders_1", Novice.Step);
    }

    /// <summary>A kill in the first minute takes the camp along, so nobody has learned anything in it.</summary>
    [Theory]
    [InlineData(true, "merge_1")]
    [InlineData(false, "deliver_1")]
    public void What_was_learned_is_kept_with_the_camp_in_which_it_was(bool crash, string next)
    {
        using var game = new GameDriver(hasTutorial: true);
        game.RunUntil(static () => Novice.Step == "merge_1", "the first hint");
        game.Run(1);
        game.Drag(Novice.Hint!.target()!.Value.Center, Novice.Hint.goal!()!.Value.Center, frames: 30);
        game.Run(2);
        game.Restart(crash: crash);
        game.RunUntil(static () => Novice.Step != "", "the next hint");
        Assert.Equal(next, Novice.Step);
    }

    /// <summary>Another pair of twigs lies there, and the step ends only when the first have become a bundle.</summary>
    [Fact]
    public void A_hint_that_was_followed_does_not_flash_up_again()
    {
        using var game = new GameDriver(hasTutorial: true);
        game.RunUntil(static () => Novice.Step == "merge_1", "the first hint");
        game.Run(1);
        var hint = Novice.Hint!;
        game.Drag(hint.target()!.Value.Center, hint.goal!()!.Value.Center, frames: 60);
        for (var frame = 0; frame < 30; frame++)
        {
            Assert.NotEqual("merge_1", Novice.Step);
            game.Step();
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_says_tap_me_can_be_tapped_where_he_says_it(bool isFace)
    {
        using var game = new GameDriver(hasTutorial: true);
        var novice = new Novice(game, Novice.Temper.Obedient);
        bool? isOpen = null;
        novice.Saw += step =>
        {
            if (step != "deliver_2")
                return;
            // Nobody reads faster.
            game.Run(0.5f);
            var part = isFace ? Novice.Hint!.speaker : Novice.Hint!.card;
            game.Touch(part.LocalToScreen(new Vector2(part.Rect.Center.x, part.Rect.YMax - 60)));
            game.Run(1);
            isOpen = UIManager.Instance!.IsActive(UIIDs.Popups.DIALOGUE);
        };
        for (var i = 0; isOpen == null && i < 60; i++)
            novice.Act();
        Assert.True(isOpen);
    }

    /// <summary>Twice a second is how people tap on what gives something. Whatever they could not see comes when they rest.</summary>
    [Theory]
    [InlineData("LevelUp", "level_1")]
    [InlineData("Fog", "fog_1")]
    [InlineData("Feed", "feed_1")]
    [InlineData("storage_tutorial", "storage_1")]
    [InlineData("Waiting", "waiting_1")]
    [InlineData("dupe_tutorial", "bubble_tap_1")]
    [InlineData("Orders", "orders_1")]
    [InlineData("Vault", "vault_1")]
    [InlineData("Villagers", "villagers_1")]
    [InlineData("Isle", "isle_1")]
    public void A_hint_that_nobody_saw_is_not_done(string group, string step)
    {
        using var game = new GameDriver(hasTutorial: true);
        UnlockFogActionSystem.UnlockNextFog();
        UnlockFogActionSystem.UnlockNextFog();
        game.Run(5);
        Player.ReplacePlayerLevel(11);
        PlayerLevelSystem.AddXp(1000);
        GameDriver.Put("bubble_1").AddDuplicateObject("firewood_4", 1000, "gem");
        GameServices.Entity.CreateCampObject("chest_2", Vector2.Zero, isDead: false, spawnInIncomingItems: true);
        while (group == "storage_tutorial" && GameDriver.Contexts.game.GetGroup(GameMatcher.Empty).Count > 0)
        {
            GameDriver.Put("firewood_6");
            game.Step();
        }
        AppServices.Tutorial.SetCheckpoint(group, step);
        AppServices.Tutorial.ResumeLastCheckpoint();

        var view = WorldCamera.Main!.View;
        for (var tap = 0; tap < 60; tap++)
        {
            game.Touch(new Vector2Int(16, 8));
            game.Run(0.45f);
            Assert.Equal(("", view), (Novice.Step, WorldCamera.Main.View));
        }
        Assert.DoesNotContain(group, AppServices.Tutorial.TutorialData.completedGroup);

        game.Run(1);
        Assert.Equal(step, Novice.Step);
        Look(game, step);
        game.Run(11);
        Assert.Contains(group, AppServices.Tutorial.TutorialData.completedGroup);
        Assert.NotEqual(step, Novice.Step);
        Assert.Empty(game.Faults);
    }

    /// <summary>The camp's find may bring the bundle before the first merge.</summary>
    [Fact]
    public void What_the_player_does_while_another_hint_stands_is_not_taught_later()
    {
        using var game = new GameDriver(hasTutorial: true);
        GameDriver.Put("firewood_2");
        game.RunUntil(static () => Novice.Step == "merge_1", "the first hint");
        var tasks = UIManager.Instance!.SceneObject.GetInChildren<TasksPanel>()!;
        game.RunUntil(() => tasks.ReadyTask != null, "the first wish");
        game.Run(ButtonRest.Next);
        game.Touch(tasks.ReadyTask!.Rect.LocalToScreen(tasks.ReadyTask.Rect.Rect.Center));
        game.RunUntil(static () => AppServices.Tutorial.IsGroupCompleted("FirstTask"), "the end of its lesson");
        game.RunUntil(static () => Novice.Step == "merge_1", "the first hint again");
        game.Drag(Novice.Hint!.target()!.Value.Center, Novice.Hint.goal!()!.Value.Center, frames: 30);
        game.RunUntil(static () => Novice.Step != "", "the next hint");
        Assert.Equal("stump_tap_1", Novice.Step);
    }

    /// <summary>A bundle that sleeps in the camp cannot be given, and nobody is told to.</summary>
    [Fact]
    public void A_hint_that_finds_nothing_lets_others_speak_and_comes_when_there_is_something()
    {
        using var game = new GameDriver(hasTutorial: true);
        LeaveOnly("FirstTask", "Waiting");
        Waste("firewood_1");
        Waste("energy_2");
        GameServices.Wallet.SetCurrency(Constants.Currencies.ENERGY, 0);
        GameDriver.Put("firewood_2").isDeadObject = true;
        var gift = GameServices.Entity.CreateCampObject("chest_2", Vector2.Zero, isDead: false, spawnInIncomingItems: true)!;
        game.RunUntil(static () => Novice.Step == "waiting_1", "the other hint");
        GameDriver.Put("firewood_2");
        game.Touch(Novice.Hint!.target()!.Value.Center);
        game.RunUntil(static () => Novice.Step == "deliver_1", "the first wish");
        Assert.False(gift.isIncomingItem);
    }

    [Fact]
    public void The_shade_of_a_hint_is_as_wide_as_the_window()
    {
        using var game = new GameDriver(width: 800, height: 1200, hasTutorial: true);
        game.RunUntil(static () => Novice.Step == "merge_1", "the first hint");
        game.Run(1);
        game.Host.Resize(1400, 900);
        game.Run(5);
        var pieces = Novice.Hint!.shade!.SceneObject.GetAllInChildren<Picture>().Select(static piece => piece.Rect).ToArray();
        Assert.InRange(pieces.Min(static piece => piece.LocalToScreen(piece.Rect.Min).x), -2, 2);
        Assert.InRange(pieces.Max(static piece => piece.LocalToScreen(piece.Rect.Max).x), Screen.Width - 2, Screen.Width + 2);
    }

    [Fact]
    public void No_hint_begins_while_something_is_carried()
    {
        using var game = new GameDriver(hasTutorial: true);
        game.Host.Touch(0, GameDriver.ScreenPoint(new Vector2Int(16, 8)));
        game.Run(6);
        Assert.Equal("", Novice.Step);
        game.Host.Release(0, GameDriver.ScreenPoint(new Vector2Int(16, 8)));
        game.RunUntil(static () => Novice.Step == "merge_1", "the first hint");
    }

    /// <summary>Who goes straight on to the next talk has not seen the hint, which must not hide what the talk brings.</summary>
    [Fact]
    public void A_hint_that_still_waits_gives_way_to_a_popup()
    {
        using var game = new GameDriver(hasTutorial: true);
        LeaveOnly("LevelUp", "Lands");
        PlayerLevelSystem.AddXp(12);
        game.RunUntil(static () => AppServices.Tutorial.CurrentStepNode?.id == "level_1", "the hint's turn");
        game.Run(0.2f);
        Assert.Equal("", Novice.Step);
        UIManager.Instance!.ShowPopup(UIIDs.Popups.SETTINGS);
        UnlockFogActionSystem.UnlockNextFog();
        game.Run(1);
        UIManager.Instance.HideAllPopups();
        game.Run(2);
        Assert.Equal("land_opens", AppServices.Tutorial.CurrentStepNode?.id);
        Assert.False(AppServices.Tutorial.IsGroupCompleted("LevelUp"));
    }

    /// <summary>The lifting mist is the best moment of a talk, and a hint's shade would hide it.</summary>
    [Fact]
    public void A_hint_waits_until_the_mist_has_lifted()
    {
        using var game = new GameDriver(hasTutorial: true);
        LeaveOnly("LevelUp");
        PlayerLevelSystem.AddXp(12);
        UnlockFogActionSystem.UnlockNextFog();
        game.RunUntil(static () => LiftingMist.IsSeen, "the mist");
        while (LiftingMist.IsSeen)
        {
            Assert.Equal("", Novice.Step);
            game.Step();
        }
        game.RunUntil(static () => Novice.Step == "level_1", "the hint");
    }

    /// <summary>The news goes away by itself, the view stays, and a cell that is bought is no land.</summary>
    [Theory]
    [InlineData(1280, 800)]
    [InlineData(800, 1200)]
    public void The_view_goes_to_a_land_whose_mist_lifts(int width, int height)
    {
        using var game = new GameDriver(width: width, height: height, hasTutorial: true);
        LeaveOnly("Lands");
        var board = GameDriver.Contexts.game;
        for (var land = 1; land <= 9; land++)
        {
            var cells = board.GetEntitiesWithLockedTile(land).Select(static tile => tile.gridElement.AreaInWorld()).ToArray();
            Vector2 former = board.cameraEntity!.position.value;
            UnlockFogActionSystem.UnlockNextFog();
            game.Run(2);
            // Nothing of it lies below the news, and what was in sight has not moved.
            var news = UIManager.Instance!.tutorialCanvas.GetAllInChildren<Label>()[^1].Rect;
            var edge = WorldCamera.Main!.ScreenToWorld(news.LocalToScreen(news.Rect.Min)).y;
            Assert.All(cells, cell => Assert.True(cell.YMax < edge && WorldCamera.Main.View.Contains(cell.Center)));
            if (Screen.IsWide && land is 2 or 3 or 4)
                Assert.Equal(former, (Vector2)board.cameraEntity.position.value);
            Assert.Contains(UIManager.Instance!.tutorialCanvas.GetAllInChildren<Label>(), label => label.Text == $"Mist {land} lifts!");
            if (land is 1 or 4 or 9)
                Look(game, $"land_{land}");
            var view = board.cameraEntity!.position.value;
            game.Run(4);
            Assert.Equal(view, board.cameraEntity.position.value);
        }

        var cell = board.GetGroup(GameMatcher.AllOf(GameMatcher.LockedTile, GameMatcher.Unlockable)).GetEntities()[0];
        cell.RemoveFogClearRequirement();
        cell.isTapped = true;
        game.Run(1);
        Assert.Empty(UIManager.Instance!.tutorialCanvas.GetAllInChildren<Label>());
        Assert.Empty(game.Faults);
    }

    /// <summary>The gift of the first level lies on the board, so this may come much later.</summary>
    [Fact]
    public void The_button_of_things_that_wait_is_shown_when_one_waits_and_has_room()
    {
        using var game = new GameDriver(hasTutorial: true);
        LeaveOnly("Waiting");
        Player.ReplacePlayerLevel(9);
        game.Run(5);
        Assert.Equal("", Novice.Step);

        var gift = GameServices.Entity.CreateCampObject("chest_2", Vector2.Zero, isDead: false, spawnInIncomingItems: true)!;
        game.RunUntil(static () => Novice.Step == "waiting_1", "the button");
        game.Run(1);
        Look(game, "waiting_1");
        game.Touch(Novice.Hint!.target()!.Value.Center);
        game.Run(0.5f);
        Assert.Equal((false, true), (gift.isIncomingItem, AppServices.Tutorial.IsGroupCompleted("Waiting")));
        Assert.Empty(game.Faults);
    }

    /// <summary>With one twig their window could only say what is missing.</summary>
    [Fact]
    public void Embers_are_explained_as_soon_as_two_twigs_lie_there()
    {
        using var game = new GameDriver(hasTutorial: true);
        LeaveOnly("Feed");
        Player.ReplacePlayerLevel(2);
        Waste("firewood_1");
        GameDriver.Put("firewood_1");
        game.Run(60);
        Assert.Equal("", Novice.Step);
        GameDriver.Put("firewood_1");
        game.Run(2);
        Assert.Equal("feed_1", Novice.Step);
        Look(game, "feed_1");

        var embers = Novice.Hint!.target()!.Value;
        game.Touch(embers.Center + new Vector2(0, embers.Height * 0.33f));
        game.Run(0.5f);
        Assert.True(UIManager.Instance!.IsActive(UIIDs.Popups.GENERATOR));
        Assert.True(AppServices.Tutorial.IsGroupCompleted("Feed"));
        Assert.Empty(game.Faults);
    }

    /// <summary>Who takes the isle sees its mist lift.</summary>
    [Theory]
    [InlineData(1280, 800, false)]
    [InlineData(800, 1200, true)]
    public void With_a_gift_after_the_first_cottage_the_way_to_the_isle_is_shown(int width, int height, bool isTaken)
    {
        using var game = new GameDriver(width: width, height: height, hasTutorial: true);
        LeaveOnly("Isle", "Lands");
        GameDriver.Put("home_2");
        game.Run(5);
        var isle = HintTargets.FindLandForSale("land_willow_isle")!.position.value;
        TakeGift(game);
        var view = WorldCamera.Main!.View;
        game.RunUntil(static () => Novice.Step == "isle_1", "the isle");
        game.Run(1);
        Look(game, "isle_1");
        if (isTaken)
        {
            for (var pull = 0; pull < 5; pull++)
                game.Drag(Screen.Size / 2, Screen.Size / 2 - new Vector2(300, 0));
            game.Run(4);
            Assert.Equal("isle_1", Novice.Step);
            Look(game, "isle_sign");
            game.Touch(WorldCamera.Main!.WorldToScreen(isle + new Vector3(-1.3f, -0.9f))); // the name on it
            game.Run(1);
            game.Press(GiftStore.Price);
            game.RunUntil(static () => UIManager.Instance!.tutorialCanvas.GetAllInChildren<Label>()
                .Exists(static label => label.Text == "All yours!"), "the open isle");
            game.Run(1);
            Look(game, "isle_open");
            UIManager.Instance!.ShowPopup(UIIDs.Popups.CONVERSATIONS);
            game.Run(0.1f);
            Assert.Equal(0, UIManager.Instance.tutorialCanvas.GetInChildren<BoardNews>()!.SceneObject.Need<CanvasGroup>().Alpha);
            UIManager.Instance.HideAllPopups();
        }
        game.Run(15);
        Assert.Equal(isTaken, WorldCamera.Main.View != view);
        Assert.True(AppServices.Tutorial.IsGroupCompleted("Isle"));
        Assert.Empty(game.Faults);
    }

    [Theory]
    [InlineData(1280, 800)]
    [InlineData(800, 1200)]
    public void After_a_few_talks_the_list_of_wishes_is_shown(int width, int height)
    {
        using var game = new GameDriver(width: width, height: height, hasTutorial: true);
        LeaveOnly("Villagers");
        TakeGift(game);
        game.RunUntil(static () => Novice.Step == "villagers_1", "the list");
        game.Run(1);
        Look(game, "villagers_1");

        game.Touch(Novice.Hint!.target()!.Value.Center);
        game.Run(1);
        Assert.True(UIManager.Instance!.IsActive(UIIDs.Popups.CONVERSATIONS));
        Assert.True(AppServices.Tutorial.IsGroupCompleted("Villagers"));
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void A_full_star_is_pointed_at_where_it_can_be_tapped()
    {
        using var game = new GameDriver(hasTutorial: true);
        LeaveOnly("LevelUp");
        PlayerLevelSystem.AddXp(12);
        game.RunUntil(static () => Novice.Step == "level_1", "the star");
        game.Run(1);
        Look(game, "level_1");

        game.Touch(Novice.Hint!.target()!.Value.Center);
        game.RunUntil(static () => UIManager.Instance!.IsActive(UIIDs.Popups.LEVEL_UP), "the new level");
    }

    /// <summary>The lesson rests for a hand that does something else, and comes back after three seconds.</summary>
    [Fact]
    public void The_way_home_is_not_told_between_two_looks_at_a_lesson()
    {
        using var game = new GameDriver(width: 600, height: 1000, hasTutorial: true);
        LeaveOnly("FirstTask");
        GameDriver.Put("firewood_2");
        game.RunUntil(static () => Novice.Step == "deliver_1", "the lesson");
        GameDriver.Contexts.game.cameraEntity!.Show(new Vector2(-40, 0), Constants.Game.ZOOM);
        game.Run(1);
        game.Touch(Screen.Size / 2);
        game.Run(2);
        Assert.DoesNotContain(UIManager.Instance!.SceneObject.GetAllInChildren<StepHint>(), static hint => hint.IsShown);
        game.Run(2);
        Assert.Equal("deliver_1", Novice.Step);
    }

    /// <summary>Also in the first minute, when another hint searches for its thing.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_sees_nothing_but_forest_is_told_the_way_home_each_time(bool hasTutorial)
    {
        using var game = new GameDriver(width: 600, height: 1000, hasTutorial: hasTutorial);
        StepHint? hint = null;
        for (var i = 0; i < 2; i++)
        {
            game.Run(5);
            Assert.NotEqual(true, hint?.IsShown);
            for (var pulls = 0; !IsLost(); pulls++)
            {
                Assert.True(pulls < 20);
                game.Drag(new Vector2(Screen.Width * 0.2f, Screen.Height * 0.7f), new Vector2(Screen.Width * 0.9f, Screen.Height * 0.7f));
            }
            for (var looks = 0; looks < 2; looks++)
            {
                game.Run(4);
                hint = UIManager.Instance!.SceneObject.GetInChildren<StepHint>();
                Assert.Equal(true, hint?.IsShown);
            }
            Look(game, "way_home");
            var (view, words) = (WorldCamera.Main!.View.Center, hint!.card.AreaOnScreen.Center);
            game.Drag(words, words + hint.goal!()!.Value.Center - hint.target()!.Value.Center);
            Assert.NotEqual(view, WorldCamera.Main.View.Center); // the ground is pulled by the words as well
            for (var pulls = 0; hint.target() != null; pulls++)
            {
                Assert.True(pulls < 20);
                game.Drag(hint.target()!.Value.Center, hint.goal!()!.Value.Center);
            }
        }

        static bool IsLost() => !GameDriver.Contexts.game.GetGroup(GameMatcher.AllOf(GameMatcher.Tile).NoneOf(GameMatcher.LockedTile)).GetEntities()
            .Any(static cell => WorldCamera.Main!.View.Contains(cell.position.value));
    }

    /// <summary>Nothing stands on the meadow at the bridge or on an isle in the mist, and yet the camp is there for all to see.</summary>
    [Theory]
    [InlineData(7.5f, -10.5f)]
    [InlineData(20, -3.5f)]
    public void Whoever_sees_the_camp_is_not_called_lost(float x, float y)
    {
        using var game = new GameDriver(width: 600, height: 1000);
        GameDriver.Contexts.game.cameraEntity!.Show(new Vector2(x, y), Constants.Game.ZOOM);
        game.Run(10);
        Assert.NotEqual(true, UIManager.Instance!.SceneObject.GetInChildren<StepHint>()?.IsShown);
    }

    [Theory]
    [InlineData(1280, 800, -13)]
    [InlineData(600, 1000, -7)]
    public void Something_out_of_sight_teaches_once_that_the_ground_can_be_pulled(int width, int height, float view)
    {
        using var game = new GameDriver(width: width, height: height, hasTutorial: true);
        LeaveOnly("Ground", "Isle");
        GameDriver.Contexts.game.cameraEntity!.Show(new Vector2(view, 0), Constants.Game.ZOOM);
        game.RunUntil(static () => Novice.Step == "ground_1", "the hint");
        game.Run(1);
        Look(game, "ground_1");
        game.Drag(Novice.Hint!.target()!.Value.Center, Novice.Hint.goal!()!.Value.Center);
        Assert.True(AppServices.Tutorial.IsGroupCompleted("Ground"));
        Assert.Empty(game.Faults);
    }

    /// <summary>He has just been asked to.</summary>
    [Fact]
    public void Wick_shows_the_cart_after_his_first_talk()
    {
        using var night = new LanternNight(1280, 800, hasTutorial: true);
        LeaveOnly("Cart");
        night.GoTo(night.Dates.eventStartTime);
        night.Enter();
        night.Game.RunUntil(static () => Novice.Step == "cart_tap_1", "the cart");
        night.Game.Run(1);
        Look(night.Game, "cart_tap_1");
        night.Game.Touch(Novice.Hint!.target()!.Value.Center);
        night.Game.RunUntil(static () => AppServices.Tutorial.IsGroupCompleted("Cart"), "the end of the lesson");
    }

    /// <summary>The first land may open while the star waits to be tapped, or before there are coins.</summary>
    [Fact]
    public void Mist_is_explained_as_soon_as_the_player_can_pay_for_it()
    {
        using var game = new GameDriver(hasTutorial: true);
        LeaveOnly("Fog", "Lands");
        GameServices.Wallet.SetCurrency(Constants.Currencies.GOLD, 0);
        UnlockFogActionSystem.UnlockNextFog();
        game.Run(5);
        Player.ReplacePlayerLevel(2);
        GameServices.Wallet.SetCurrency(Constants.Currencies.GOLD, 20);
        game.RunUntil(static () => Novice.Step == "fog_1", "the mist");
        // What is bought first should be of use at once, and not sleep.
        var shown = GameDriver.Contexts.game.GetGroup(GameMatcher.LockedTile).GetEntities()
            .Single(static tile => tile.hasGridElement && Novice.Hint!.target()!.Value.Contains(GameDriver.ScreenPoint(tile.gridElement.position)));
        Assert.Equal((0, "mushroom_2"), (shown.lockedTile.deadIndex, shown.lockedTile.deadObjectId));
    }

    /// <summary>Every step is seen, and after a restart in the middle of it the game goes on like before.</summary>
    [Theory]
    [InlineData(1125, 2436, false)]
    [InlineData(1280, 720, true)]
    public void The_tutorial_ends_however_often_the_game_is_closed(int width, int height, bool restarts)
    {
        using var game = new GameDriver(width: width, height: height, hasTutorial: true);
        var novice = new Novice(game, Novice.Temper.Obedient);
        var (start, steps) = (Time.UtcNow, new List<string>());
        novice.Saw += step =>
        {
            steps.Add(step);
            output.WriteLine($"{(Time.UtcNow - start).TotalSeconds:0} s: sees {step}");
            Look(game, step);
            if (restarts)
                game.Restart(crash: steps.Count % 2 == 0);
        };

        string[] groups = ["Merge", "FirstTask", "Stump", "LevelUp", "Fog", "storage_tutorial"];
        while (!groups.All(AppServices.Tutorial.TutorialData.completedGroup.Contains))
        {
            // The backpack is worth a word when nothing else has room.
            while (AppServices.Tutorial.IsGroupCompleted("Fog") && GameDriver.Contexts.game.GetGroup(GameMatcher.Empty).Count > 0)
            {
                GameDriver.Put("firewood_6");
                game.Step();
            }
            novice.Act();
            Assert.True(Time.UtcNow - start < TimeSpan.FromMinutes(10), $"Only {string.Join(", ", AppServices.Tutorial.TutorialData.completedGroup)} after {string.Join(", ", steps)}");
        }

        // Days later a merge brings the first bubble.
        foreach (var thing in GameDriver.Contexts.game.GetEntitiesWithId("firewood_6").Where(static thing => thing.hasGridElement).ToArray())
        {
            thing.RemoveFromGrid();
            thing.isDestroyed = true;
        }
        game.Run(1);
        Player.ReplacePlayerLevel(GeneralVariablesConfig.Instance.dupeUnlockLevel);
        ConfigManager.GetConfigEntity("shell_4")!.duplicateObjectConfig.probability = 1;
        for (var i = 0; i < 2; i++)
            GameDriver.Put("shell_3");
        for (start = Time.UtcNow; !steps.Contains("bubble_tap_1"); novice.Act())
            Assert.True(Time.UtcNow - start < TimeSpan.FromMinutes(3), "Nobody has pointed at the bubble");
        Assert.Empty(game.Faults);
    }

    private static void TakeGift(GameDriver game)
    {
        UIManager.Instance!.ShowPopup(UIIDs.Popups.CONVERSATION_REWARD, new ConversationRewardPopupProperties { rewards = new() { ["gold"] = 5 } });
        game.Run(3);
        UIManager.Instance.HideAllPopups();
    }

    /// <summary>Takes other hints out of the way, as if they had been followed. Those of bubbles are last, and some come only before them.</summary>
    private static void Waste(string id)
    {
        foreach (var thing in GameDriver.Contexts.game.GetEntitiesWithId(id).Where(static thing => !thing.isDeadObject).ToArray())
            thing.isDestroyed = true;
    }

    private static void Store(GameDriver game, string id)
    {
        var thing = GameDriver.Contexts.game.GetEntitiesWithId(id).Single(static thing => !thing.isDeadObject);
        game.Drag(GameDriver.ScreenPoint(thing.gridElement.position), UIManager.Instance!.SceneObject.GetInChildren<CampPanel>()!.storageButton.Rect.AreaOnScreen.Center);
    }

    private static void LeaveOnly(params string[] groups)
    {
        foreach (var group in TutorialGraphs.Load().Select(static graph => Path.GetFileName(graph.asset)).Except([.. groups, "dupe_tutorial"]))
            AppServices.Tutorial.RemoveGraph(group);
    }

    private static void Look(GameDriver game, string name) =>
        game.Picture(GalleryFolder.File($"tutorial-{name}-{Screen.Width * Screen.PixelsPerUnit:0}"));
}
