using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>Things may land where the player does not see them.</summary>
public sealed class UnseenLandingsTests
{
    /// <summary>Ground that moves by itself lets the next pull take the wrong thing.</summary>
    [Fact]
    public void A_sign_points_to_what_lands_out_of_sight_and_the_ground_stays()
    {
        using var meadow = new Meadow(21, 3);
        var start = Meadow.Camera.position.value;
        var sign = UIManager.Instance!.SceneObject.GetInChildren<UnseenLandings>()!.SceneObject.Find("LandingSign")!;
        Spawn(10, 1);
        meadow.Game.Run(1);
        Assert.False(sign.ActiveSelf);

        Spawn(19, 1, "stone_1");
        meadow.Game.Run(1);
        Assert.Equal("stone_1", sign.GetInChildren<ObjectPreview>()!.objectId);
        Assert.Equal(90, sign.Find("Arrow")!.Transform.Rotation, 1f);
        var place = sign.Rect.LocalToScreen(Vector2.Zero);
        Assert.InRange(place.x, Screen.Width * 0.8f, Screen.Width);

        // What lies below can be taken.
        var below = Meadow.Grid.Presenter.GetGridPosition(WorldCamera.Main!.ScreenToWorld(place));
        var thing = meadow.Put("firewood_1", below.x, below.y);
        meadow.Game.Touch(place);
        Assert.True(thing.hasSelectedCampObject);
        Assert.Equal(start, Meadow.Camera.position.value);

        Meadow.Camera.ReplaceCameraPosition(new Vector3(8, 0), false);
        meadow.Game.Run(0.1f);
        Assert.False(sign.ActiveSelf);
        Assert.Empty(meadow.Faults);
    }

    /// <summary>In a wide window the board goes on below the cards. A popup that lies over both hides nothing else.</summary>
    [Theory]
    [InlineData(720, 1560)]
    [InlineData(1600, 900)]
    public void A_sign_tells_of_what_lands_below_a_card(int width, int height)
    {
        using var meadow = new Meadow(41, 41);
        meadow.Game.Host.Resize(width, height);
        meadow.Game.Run(1);
        var screens = UIManager.Instance!.SceneObject;
        var card = screens.GetInChildren<VillagerCard>()!;
        var cell = Meadow.Grid.Presenter.GetGridPosition(WorldCamera.Main!.ScreenToWorld(card.Rect.AreaOnScreen.Center));
        Spawn(cell.x, cell.y);
        meadow.Game.Run(1);
        var sign = screens.GetInChildren<UnseenLandings>()!.SceneObject.Find("LandingSign")!;
        Assert.True(sign.ActiveSelf);

        UIManager.Instance.ShowPopup(UIIDs.Popups.SETTINGS);
        meadow.Game.Run(1);
        Assert.True(sign.ActiveSelf);
    }

    [Fact]
    public void The_sign_stays_while_one_thing_lands_after_another()
    {
        using var meadow = new Meadow(41, 3);
        var sign = UIManager.Instance!.SceneObject.GetInChildren<UnseenLandings>()!.SceneObject.Find("LandingSign")!;
        Spawn(39, 1);
        meadow.Game.Run(5);
        Spawn(39, 0, "stone_1");
        for (var time = 0f; time < 5; time += 0.05f)
        {
            meadow.Game.Run(0.05f);
            Assert.Equal((true, 1), (sign.ActiveSelf, sign.Find("Body")!.Transform.LocalScale.x));
        }
        Assert.Equal("stone_1", sign.GetInChildren<ObjectPreview>()!.objectId);
        meadow.Game.Run(2);
        Assert.False(sign.ActiveSelf);
    }

    /// <summary>The gift jumps out of the card, whose place the next one takes meanwhile.</summary>
    [Fact]
    public void A_sign_tells_of_a_gift_below_the_next_card()
    {
        using var meadow = new Meadow(41, 41);
        meadow.Game.Host.Resize(1600, 900);
        var task = GameDriver.Contexts.quest.CreateEntity();
        task.AddCreateQuestCmd("task_visit_tansy_b");
        task.AddQuestGiver("talk_visit_tansy");
        meadow.Put("berries_6", 20, 20);
        meadow.Game.Run(4);
        var cards = UIManager.Instance!.SceneObject.GetAllInChildren<VillagerCard>();
        meadow.Game.Touch(cards.Single(card => card.Entity == task).give.Rect.AreaOnScreen.Center);
        meadow.Game.RunUntil(() => Meadow.Objects.ContainsValue("chest_1"), "the gift");
        meadow.Game.Run(1);
        Assert.Equal("chest_1", UIManager.Instance!.SceneObject.GetInChildren<UnseenLandings>()!.SceneObject.GetInChildren<ObjectPreview>()?.objectId);
    }

    /// <summary>The drop is no answer to the board below, whatever lies there.</summary>
    [Fact]
    public void A_wish_that_is_dropped_on_its_card_shows_the_button()
    {
        using var meadow = new Meadow(41, 41);
        var give = FindGive(meadow);
        var spot = give.Rect.AreaOnScreen.Center;
        var cell = Meadow.Grid.Presenter.GetGridPosition(WorldCamera.Main!.ScreenToWorld(spot));
        meadow.Put("stone_1", cell.x, cell.y);
        meadow.Put("firewood_2", 20, 20);
        meadow.Game.Run(5);
        meadow.Game.Drag(Meadow.Point(20, 20), spot, frames: 20);
        var button = give.SceneObject.Find("Body")!;
        meadow.Game.RunUntil(() => button.Transform.LocalScale.x > 1.05f, "the nudge");
    }

    [Fact]
    public void The_button_rests_while_its_wish_flies_there()
    {
        using var meadow = new Meadow(41, 41);
        var give = FindGive(meadow);
        var presses = 0;
        give.Button.Clicked += () => presses++;
        meadow.Put("firewood_2", 38, 30);
        meadow.Game.Run(5);
        for (var time = 0f; time < 1.5f; time += 0.1f)
        {
            meadow.Game.Touch(give.Rect.AreaOnScreen.Center);
            meadow.Game.Run(0.1f);
        }
        Assert.Equal(1, presses);
    }

    /// <summary>Things are seen beside the round corners of the button and through its shadow.</summary>
    [Theory]
    [InlineData(0.5f, 0.5f, true)]
    [InlineData(0.5f, 0.03f, false)]
    [InlineData(0.02f, 0.12f, false)]
    public void Only_what_is_drawn_of_a_button_takes_the_press(float x, float y, bool isButton)
    {
        using var meadow = new Meadow(41, 41);
        var give = FindGive(meadow);
        var presses = 0;
        give.Button.Clicked += () => presses++;
        meadow.Put("firewood_2", 20, 20);
        meadow.Game.Run(5);
        var area = give.Rect.AreaOnScreen;
        meadow.Game.Touch(area.Min + new Vector2(area.Width * x, area.Height * y));
        Assert.Equal(isButton ? 1 : 0, presses);
    }

    /// <summary>The hand is busy with a stump, which lies below "Give" or elsewhere.</summary>
    [Theory]
    [InlineData(0.15f, true)]
    [InlineData(0.8f, true)]
    [InlineData(0.15f, false)]
    public void When_a_card_has_gone_only_the_hand_that_taps_on_there_still_means_it(float pace, bool isBelow)
    {
        using var meadow = new Meadow(41, 41);
        meadow.Game.Host.Resize(1600, 900);
        meadow.Game.Run(1);
        var card = UIManager.Instance!.SceneObject.GetInChildren<VillagerCard>()!;
        var give = card.give.Button.Rect.AreaOnScreen.Center;
        var cell = Meadow.Grid.Presenter.GetGridPosition(WorldCamera.Main!.ScreenToWorld(give));
        var stump = isBelow ? cell : new Vector2Int(20, 20);
        Spawn(cell.x + 6, cell.y, "firewood_2");
        meadow.Game.Run(5);
        Spawn(stump.x, stump.y, "stump_1");
        meadow.Game.Run(1);
        if (!isBelow)
            card.give.Button.Click();
        var energy = GameServices.Wallet.GetCurrency(Constants.Currencies.ENERGY);
        var taps = 0;
        for (var gone = 0f; gone <= MathF.Max(0.7f, pace); taps++)
        {
            meadow.Game.Touch(isBelow ? give : Meadow.Point(stump.x, stump.y));
            meadow.Game.Run(pace);
            gone += card.container.ActiveInHierarchy && card.container.Transform.LocalScale.x > 0.1f && !card.isHiding ? 0 : pace;
        }
        Assert.Empty(Meadow.Context.GetEntitiesWithId("firewood_2"));
        Assert.Equal(isBelow ? 0 : taps, energy - GameServices.Wallet.GetCurrency(Constants.Currencies.ENERGY));
    }

    /// <summary>In a wide window there are cards and buttons beside the board.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(40)]
    public void No_panel_hides_the_sign(int x)
    {
        using var meadow = new Meadow(41, 41);
        meadow.Game.Host.Resize(1280, 800);
        meadow.Game.Run(1);
        var screens = UIManager.Instance!.SceneObject;
        var panels = new[] { screens.GetInChildren<VillagerCard>()!.Rect, screens.GetInChildren<CurrencyPanel>()!.settingsButton.Rect };
        Spawn(x, Meadow.Grid.Presenter.GetGridPosition(WorldCamera.Main!.ScreenToWorld(panels[0].AreaOnScreen.Center)).y);
        meadow.Game.Run(1);
        var sign = screens.GetInChildren<UnseenLandings>()!.SceneObject.GetInChildren<ObjectPreview>()!.Rect.AreaOnScreen;
        Assert.All(panels, panel => Assert.False(panel.AreaOnScreen.Overlaps(sign)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_comes_back_to_a_cell_out_of_sight_is_told_as_well(bool isStored)
    {
        using var meadow = new Meadow(41, 1);
        var thing = GameServices.Entity.CreateCampObject("stone_1", Vector2.Zero, isDead: false, spawnInIncomingItems: true)!;
        Meadow.Camera.ReplaceCameraPosition(new Vector3(8, 0), false);
        meadow.Game.Step();
        var start = Meadow.Camera.position.value;
        if (isStored)
        {
            (thing.isIncomingItem, thing.isInObjectStorage) = (false, true);
            thing.AddRemoveObjectFromStorage(Vector2.Zero, Vector2.Zero);
        }
        else
        {
            thing.isPlaceIncomingItem = true;
        }
        meadow.Game.Run(1);
        Assert.True(UIManager.Instance!.SceneObject.GetInChildren<UnseenLandings>()!.SceneObject.Find("LandingSign")!.ActiveSelf);
        meadow.Game.Run(5);
        Assert.Equal(start, Meadow.Camera.position.value);
    }

    [Theory]
    [InlineData(720, 1560)]
    [InlineData(1600, 900)]
    public void The_sign_makes_way_for_what_is_tapped_and_tells_of_what_was_in_the_hand(int width, int height)
    {
        using var meadow = new Meadow(41, 41);
        meadow.Game.Host.Resize(width, height);
        meadow.Game.Run(1);
        var sign = UIManager.Instance!.SceneObject.GetInChildren<UnseenLandings>()!.SceneObject.Find("LandingSign")!;
        var thing = meadow.Put("stone_1", 20, 20);
        meadow.Drag(20, 20, 21, 20);
        meadow.Game.Run(1);
        thing.RemoveFromGrid();
        thing.PlaceToGrid(new Vector2Int(40, 20));
        thing.ReplaceMoveToPosition(thing.position.value, Meadow.Grid.Presenter.GetWorldPosition(new Vector2Int(40, 20)), 0.1f);
        meadow.Game.Run(1);
        Assert.True(sign.ActiveSelf);

        var place = sign.Rect.LocalToScreen(Vector2.Zero);
        meadow.Game.Touch(place);
        meadow.Game.Step();
        Assert.True(Vector2.Distance(place, sign.Rect.LocalToScreen(Vector2.Zero)) > Vector2.Distance(Meadow.Point(0, 0), Meadow.Point(1, 0)));
    }

    /// <summary>Between the counters of a wide window there is more room than below them.</summary>
    [Fact]
    public void The_sign_and_what_things_say_move_no_faster_than_the_view()
    {
        const float step = 0.1f;
        using var meadow = new Meadow(1, 9);
        meadow.Game.Host.Resize(1280, 800);
        Meadow.Camera.ReplaceCameraBounds(0, 0, -40, -40, 40, 40, 0.5f, 2);
        var twig = meadow.Put("firewood_1", 0, 4);
        twig.AddHint("Good morning", 0, 99);
        var words = twig.view.controller.sceneObject.Need<HintViewController>().frame;
        var sign = UIManager.Instance!.SceneObject.GetInChildren<UnseenLandings>()!.SceneObject.Find("LandingSign")!;
        var half = WorldCamera.Main!.View.Size / 2;
        Vector2[]? last = null;
        for (var x = -half.x; x < half.x; x += step)
        {
            Meadow.Camera.ReplacePosition(twig.position.value - new Vector3(x, 0.8f * half.y));
            if (last == null)
            {
                Spawn(0, 8);
                meadow.Game.Run(1);
            }
            meadow.Game.Step();
            Assert.True(sign.ActiveSelf);
            Vector2[] places = [words.Position, WorldCamera.Main.ScreenToWorld(sign.Rect.LocalToScreen(Vector2.Zero))];
            Assert.All(places.Zip(last ?? places), static place => Assert.InRange(Vector2.Distance(place.First, place.Second), 0, 2 * step));
            last = places;
        }
    }

    /// <summary>The button of the first card in a wide window.</summary>
    private static UIGiveButton FindGive(Meadow meadow)
    {
        meadow.Game.Host.Resize(1600, 900);
        meadow.Game.Run(1);
        return UIManager.Instance!.SceneObject.GetInChildren<VillagerCard>()!.give;
    }

    internal static void Spawn(int x, int y, string id = "firewood_1")
    {
        var action = GameDriver.Contexts.action.CreateEntity();
        action.AddSpawnObjects(new() { [id] = 1 }, false, false);
        action.AddActionInfo(new() { activatePosition = Meadow.Grid.Presenter.GetWorldPosition(new Vector2Int(x, y)) });
    }
}
