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

    /// <summary>A wish is paid where the finger has just pressed, and the board goes on below the cards.</summary>
    [Theory]
    [InlineData(720, 1560)]
    [InlineData(1600, 900)]
    public void What_lands_below_a_card_is_told_and_in_a_wide_window_seen_through_it_for_a_moment(int width, int height)
    {
        using var meadow = new Meadow(41, 41);
        meadow.Game.Host.Resize(width, height);
        meadow.Game.Run(1);
        var screens = UIManager.Instance!.SceneObject;
        var card = screens.GetInChildren<VillagerCard>()!;
        var middle = card.Rect.LocalToScreen(card.Rect.Rect.Center);
        var cell = Meadow.Grid.Presenter.GetGridPosition(WorldCamera.Main!.ScreenToWorld(middle));
        meadow.Game.Host.Hover(middle);
        Assert.Equal(1, card.SceneObject.Need<CanvasGroup>().Alpha);
        Spawn(cell.x, cell.y);
        meadow.Game.Run(1);
        Assert.Equal(Screen.IsWide, card.SceneObject.Need<CanvasGroup>().Alpha < 0.5f);
        meadow.Game.Run(3);
        Assert.Equal(1, card.SceneObject.Need<CanvasGroup>().Alpha);
        Assert.True(screens.GetInChildren<UnseenLandings>()!.SceneObject.Find("LandingSign")!.ActiveSelf);
    }

    /// <summary>The finger comes down without a mouse that has shown the way.</summary>
    [Fact]
    public void Whoever_presses_what_has_landed_below_a_card_gives_nothing_away()
    {
        using var meadow = new Meadow(41, 41);
        var (spot, presses) = WatchGive(meadow);
        var cell = Meadow.Grid.Presenter.GetGridPosition(WorldCamera.Main!.ScreenToWorld(spot));
        Spawn(cell.x, cell.y, "stone_1");
        Spawn(cell.x, cell.y + 1);
        meadow.Game.Run(2);
        for (var time = 0f; time < 2; time += 0.4f)
        {
            meadow.Game.Touch(spot);
            meadow.Game.Run(0.4f);
        }
        Assert.Equal("stone_1", Meadow.Context.selectedCampObjectEntity?.id.value);
        Assert.Empty(presses);
        meadow.Game.Run(1);
        meadow.Game.Touch(spot);
        Assert.Single(presses);
    }

    /// <summary>Two taps take a coin, and a quick thumb does not stop there.</summary>
    [Fact]
    public void Whoever_taps_on_where_a_coin_lay_below_a_card_gives_nothing_away()
    {
        using var meadow = new Meadow(41, 41);
        var (spot, presses) = WatchGive(meadow);
        var cell = Meadow.Grid.Presenter.GetGridPosition(WorldCamera.Main!.ScreenToWorld(spot));
        Spawn(cell.x, cell.y, "coin_2");
        meadow.Game.Run(1);
        for (var taps = 0; taps < 4; taps++)
        {
            meadow.Game.Touch(spot);
            meadow.Game.Run(0.3f);
        }
        Assert.Empty(Meadow.Objects);
        Assert.Empty(presses);
    }

    /// <summary>What each press makes of a stump lands below the card as well.</summary>
    [Fact]
    public void A_stump_below_a_card_does_not_keep_it_away_for_long()
    {
        using var meadow = new Meadow(41, 41);
        var (spot, presses) = WatchGive(meadow);
        var cell = Meadow.Grid.Presenter.GetGridPosition(WorldCamera.Main!.ScreenToWorld(spot));
        Spawn(cell.x, cell.y, "stump_1");
        meadow.Game.Run(1);
        for (var time = 0f; time < 5; time += 0.8f)
        {
            meadow.Game.Touch(spot);
            meadow.Game.Run(0.8f);
        }
        Assert.NotEmpty(presses);
    }

    /// <summary>The cards are hardly seen while the view moves, but what lies below them is. A hand may still be on its way when they come back.</summary>
    [Theory]
    [InlineData(0.1f, true, false)]
    [InlineData(0.1f, true, true)]
    [InlineData(0.53f, true, false)]
    [InlineData(0.75f, false, false)]
    public void Whoever_has_looked_around_means_what_shows_through_a_card(float since, bool isReached, bool hasLanding)
    {
        using var meadow = new Meadow(41, 41);
        var (spot, presses) = WatchGive(meadow);
        var home = Meadow.Camera.position.value;
        var cell = Meadow.Grid.Presenter.GetGridPosition(WorldCamera.Main!.ScreenToWorld(spot));
        var thing = meadow.Put("firewood_1", cell.x, cell.y);
        Meadow.Camera.ReplaceCameraPosition(home + new Vector3(3, 0), false);
        meadow.Game.Run(5);
        if (hasLanding)
        {
            var other = Meadow.Grid.Presenter.GetGridPosition(WorldCamera.Main!.ScreenToWorld(spot));
            Spawn(other.x, other.y);
            meadow.Game.Run(1);
        }
        Meadow.Camera.ReplaceCameraPosition(home, false);
        meadow.Game.Run(since);
        for (var taps = 0; taps < 3; taps++)
        {
            meadow.Game.Touch(spot);
            Assert.Equal((isReached, 0), (thing.hasSelectedCampObject, presses.Count));
            meadow.Game.Run(0.2f);
        }
        meadow.Game.Run(1.2f);
        meadow.Game.Touch(spot);
        Assert.Single(presses);
    }

    /// <summary>It is no answer to the board below, whatever lies there.</summary>
    [Fact]
    public void A_wish_that_is_dropped_on_its_card_shows_the_button()
    {
        using var meadow = new Meadow(41, 41);
        var (spot, _) = WatchGive(meadow);
        var cell = Meadow.Grid.Presenter.GetGridPosition(WorldCamera.Main!.ScreenToWorld(spot));
        meadow.Put("stone_1", cell.x, cell.y);
        meadow.Put("firewood_2", 20, 20);
        meadow.Game.Run(5);
        meadow.Game.Drag(Meadow.Point(20, 20), spot, frames: 20);
        var button = UIManager.Instance!.SceneObject.GetInChildren<VillagerCard>()!.give.SceneObject.Find("Body")!;
        meadow.Game.RunUntil(() => button.Transform.LocalScale.x > 1.05f, "the nudge");
    }

    /// <summary>A thing lies below its edge, and the view has just moved.</summary>
    [Fact]
    public void The_button_rests_while_its_wish_flies_there()
    {
        using var meadow = new Meadow(41, 41);
        var (spot, presses) = WatchGive(meadow);
        var cell = Meadow.Grid.Presenter.GetGridPosition(WorldCamera.Main!.ScreenToWorld(spot));
        foreach (var x in (int[])[-1, 1])
            meadow.Put("stone_1", cell.x + x, cell.y);
        meadow.Put("firewood_2", 38, 30);
        meadow.Game.Run(5);
        Meadow.Camera.ReplaceCameraPosition(Meadow.Camera.position.value + new Vector3(0.1f, 0), false);
        meadow.Game.Run(0.3f);
        for (var time = 0f; time < 1.5f; time += 0.1f)
        {
            meadow.Game.Touch(spot);
            meadow.Game.Run(0.1f);
        }
        Assert.Single(presses);
    }

    /// <summary>The hand is busy with a stump, which lies below "Give" or elsewhere. One that has just landed there is pressed through the card.</summary>
    [Theory]
    [InlineData(0.15f, true, 5)]
    [InlineData(0.8f, true, 5)]
    [InlineData(0.15f, false, 5)]
    [InlineData(0.15f, true, 1)]
    public void When_a_card_has_gone_only_the_hand_that_taps_on_there_still_means_it(float pace, bool isBelow, float since)
    {
        using var meadow = new Meadow(41, 41);
        meadow.Game.Host.Resize(1600, 900);
        meadow.Game.Run(1);
        var card = UIManager.Instance!.SceneObject.GetInChildren<VillagerCard>()!;
        var give = card.give.Button.Rect.AreaOnScreen.Center;
        var cell = Meadow.Grid.Presenter.GetGridPosition(WorldCamera.Main!.ScreenToWorld(give));
        var stump = isBelow ? cell : new Vector2Int(20, 20);
        var isCardMeant = isBelow && since > 3;
        Spawn(cell.x + 6, cell.y, "firewood_2");
        meadow.Game.Run(5);
        Spawn(stump.x, stump.y, "stump_1");
        meadow.Game.Run(since);
        if (!isCardMeant)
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
        Assert.Equal(isCardMeant ? 0 : taps, energy - GameServices.Wallet.GetCurrency(Constants.Currencies.ENERGY));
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

    /// <summary>The button of the first card in a wide window, and its presses from now on.</summary>
    private static (Vector2 Spot, List<double> Presses) WatchGive(Meadow meadow)
    {
        meadow.Game.Host.Resize(1600, 900);
        meadow.Game.Run(1);
        var presses = new List<double>();
        var give = UIManager.Instance!.SceneObject.GetInChildren<VillagerCard>()!.give.Button;
        give.Clicked += () => presses.Add(Time.Now);
        return (give.Rect.AreaOnScreen.Center, presses);
    }

    internal static void Spawn(int x, int y, string id = "firewood_1")
    {
        var action = GameDriver.Contexts.action.CreateEntity();
        action.AddSpawnObjects(new() { [id] = 1 }, false, false);
        action.AddActionInfo(new() { activatePosition = Meadow.Grid.Presenter.GetWorldPosition(new Vector2Int(x, y)) });
    }
}
