using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class LandTests
{
    [Fact]
    public void A_tile_with_a_price_asks_first_and_is_paid_with_the_second_tap()
    {
        using var meadow = new Meadow(3, 1);
        var gold = GameDriver.Contexts.player.currency.dict;
        var before = gold["gold"] = 100;
        var tile = Cover(0, land: 1, revealed: "firewood_2");
        tile.AddFogClearRequirement("gold", 30);
        tile.isUnlockable = true;
        meadow.Game.Step();

        meadow.Tap(0, 0);
        Assert.True(tile.isConfirmFogClear);
        meadow.Tap(2, 0);
        Assert.False(tile.isConfirmFogClear);
        meadow.Tap(0, 0);
        Assert.True(tile is { hasLockedTile: true, isConfirmFogClear: true });
        foreach (var pause in (float[])[0, 0.1f, 0.2f, 0.1f])
        {
            meadow.Game.Run(pause);
            meadow.Tap(0, 0); // the question is still faint
            Assert.True(tile is { hasLockedTile: true, isConfirmFogClear: true });
        }
        Assert.Equal(before, gold["gold"]);

        meadow.Game.Run(0.1f);
        meadow.Tap(0, 0);
        Assert.Equal(before - 30, gold["gold"]);
        Assert.Equal([new(Vector2Int.Zero, "firewood_2")], Meadow.Objects);
        Assert.False(tile.hasLockedTile || tile.isUnlockable || tile.isConfirmFogClear);
        BoardRules.AssertSound(Meadow.Context);
    }

    /// <summary>The second press of a fingertip lies beside the first one, or slips a little.</summary>
    [Theory]
    [InlineData(40, 0)]
    [InlineData(0, 25)]
    public void A_slow_double_tap_does_not_pay_for_mist(float aside, float slip)
    {
        using var meadow = new Meadow(1, 1);
        GameDriver.Contexts.player.currency.dict["gold"] = 100;
        var tile = Cover(0, land: 1);
        tile.AddFogClearRequirement("gold", 30);
        tile.isUnlockable = true;
        meadow.Game.Step();
        meadow.Tap(0, 0);
        meadow.Game.Run(0.4f);
        var place = Meadow.Point(0, 0) + new Vector2(aside, 0);
        meadow.Game.Drag(place, place + new Vector2(slip, 0), frames: 1);
        Assert.True(tile is { hasLockedTile: true, isConfirmFogClear: true });
    }

    /// <summary>Priced mist lies where the last lines of a talk were tapped away.</summary>
    [Fact]
    public void Whoever_taps_on_from_a_window_buys_no_mist_behind_it()
    {
        using var meadow = new Meadow(1, 1);
        GameDriver.Contexts.player.currency.dict["gold"] = 100;
        var tile = Cover(0, land: 1);
        tile.AddFogClearRequirement("gold", 30);
        tile.isUnlockable = true;
        UIManager.Instance!.ShowPopup(UIIDs.Popups.SETTINGS);
        meadow.Game.Run(1);
        meadow.Tap(0, 0);
        UIManager.Instance.HideAllPopups();
        for (var i = 0; i < 4; i++)
        {
            meadow.Game.Run(0.2f);
            meadow.Tap(0, 0);
        }
        Assert.True(tile is { hasLockedTile: true, isConfirmFogClear: false });
        meadow.Game.Run(1);
        meadow.Tap(0, 0);
        Assert.True(tile.isConfirmFogClear);
    }

    [Fact]
    public void The_next_land_opens_with_all_its_tiles_and_is_never_one_for_sale()
    {
        using var meadow = new Meadow(4, 1);
        var lands = GameDriver.Contexts.player.playerDataEntity!.GetUnlockedLands(Meadow.Context.stage.id);
        // Older saves know no lands for sale.
        (lands.unlockedIndices, lands.unlockedPremiumIndices) = ([90], null!);
        Cover(0, land: 91);
        Meadow.Context.CreateEntity().AddLockedLand(91);
        Meadow.Context.GetEntityWithLockedLand(91)!.AddPremiumLand(1, "");
        Cover(2, land: 92, revealed: "firewood_1", deadIndex: 1);
        Cover(3, land: 92);
        Meadow.Context.CreateEntity().AddLockedLand(92);

        UnlockFogActionSystem.UnlockNextFog();
        meadow.Game.Run(0.1f);

        Assert.Equal([90, 92], lands.unlockedIndices);
        Assert.Null(Meadow.Context.GetEntityWithLockedLand(92));
        Assert.Equal([0], Meadow.Context.GetGroup(GameMatcher.LockedTile).GetEntities().Select(static tile => tile.gridElement.position.x));
        Assert.True(Meadow.Grid.Get(EntityGrid.OBJECTS, new Vector2Int(2, 0), out var revealed));
        Assert.True(revealed is { isDeadObject: true, isDraggable: false, isTappable: false });
        revealed.isDeadObject = false;
        Assert.True(revealed is { isDraggable: true, isTappable: true });
    }

    [Fact]
    public void A_land_for_sale_is_bought_at_its_sign()
    {
        using var game = new GameDriver();
        var context = GameDriver.Contexts.game;
        var land = context.GetGroup(GameMatcher.PremiumLand).GetEntities().Single(static land => land.premiumLand.iapConfigId == "land_willow_isle");
        var (index, place) = (land.lockedLand.index, land.position.value);
        context.cameraEntity!.ReplaceCameraPosition(new Vector3(place.x - 1, place.y, Constants.Camera.DEFAULT_POSITION.z), false);
        game.Run(0.5f);

        game.Touch(WorldCamera.Main!.WorldToScreen(place));
        game.Run(0.7f);
        game.Press(GiftStore.Price);
        game.Run(1.5f);

        Assert.False(UIManager.Instance!.HasActivePopup);
        Assert.DoesNotContain(context.GetGroup(GameMatcher.PremiumLand).GetEntities(), land => land.lockedLand.index == index);
        Assert.Empty(context.GetEntitiesWithLockedTile(index));
        Assert.True(WorldCamera.Main!.View.Contains(place));
        game.Restart(crash: true);
        Assert.Equal([index], GameDriver.Contexts.player.playerDataEntity!.GetUnlockedLands("camp_3").unlockedPremiumIndices);
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void The_mist_shows_the_things_of_the_next_land_the_shapes_of_later_ones_and_hides_the_rest()
    {
        using var meadow = new Meadow(5, 1);
        var lands = GameDriver.Contexts.player.playerDataEntity!.GetUnlockedLands(Meadow.Context.stage.id);
        lands.unlockedIndices = [80];
        for (var (x, land) = (0, 81); x < 5; x++, land++)
        {
            Cover(x, land, revealed: "firewood_1");
            Meadow.Context.CreateEntity().AddLockedLand(land);
        }
        meadow.Game.Run(0.1f);
        Assert.Equal("thing shape shape nothing nothing", Seen());

        UnlockFogActionSystem.UnlockNextFog();
        meadow.Game.Run(0.1f);
        Assert.Equal("clear thing shape shape nothing", Seen());

        static string Seen() => string.Join(' ', Enumerable.Range(0, 5).Select(static x =>
        {
            Meadow.Grid.Get(EntityGrid.TILES, new Vector2Int(x, 0), out var tile);
            if (tile!.view.controller.sceneObject.GetAllInChildren<Mist>().SingleOrDefault(static mist => mist.SceneObject.ActiveInHierarchy) is not { } mist)
                return "clear";
            return !mist.hint.SceneObject.ActiveInHierarchy ? "nothing" : mist.hint.Look == Look.White ? "shape" : "thing";
        }));
    }

    [Fact]
    public void Free_mist_waits_until_no_popup_is_open()
    {
        using var meadow = new Meadow(1, 1);
        var tile = Cover(0, land: 1);
        UIManager.Instance!.ShowPopup(UIIDs.Popups.SETTINGS);
        meadow.Game.Run(0.5f);
        tile.isUnlockable = true;
        meadow.Game.Run(1);
        Assert.True(tile.hasLockedTile);

        UIManager.Instance.HideAllPopups();
        meadow.Game.Run(1);
        Assert.False(tile.hasLockedTile);
    }

    [Fact]
    public void The_mist_of_a_land_is_still_there_when_the_talk_that_opened_it_has_faded()
    {
        using var meadow = new Meadow(1, 1);
        var tile = Cover(0, land: 1, revealed: "pan_1");
        tile.isUnlockable = true;
        meadow.Game.Run(0.6f);
        Assert.False(tile.hasLockedTile);
        var stock = UIManager.Instance!.ContextUIParent.SceneObject.GetInChildren<TapStockContextUI>()!;
        Assert.False(stock.slider.SceneObject.ActiveInHierarchy);
        var mist = tile.view.controller.sceneObject.GetAllInChildren<LiftingMist>().Single(static mist => mist.SceneObject.ActiveInHierarchy);
        Assert.InRange(mist.cloud.Alpha, 0.8f, 1);
        meadow.Game.RunUntil(() => mist.cloud.Alpha == 0, "clear sight");
        meadow.Game.RunUntil(() => stock.slider.SceneObject.ActiveInHierarchy, "what the thing can give");
    }

    /// <summary>Nobody can do anything there yet, and a tap says why.</summary>
    [Fact]
    public void Mist_and_sleeping_things_tell_what_they_wait_for()
    {
        using var game = new GameDriver(width: 1600, height: 900);
        game.Run(0.5f);
        Assert.Equal("Bram's talk comes first.", Answer(static tile => tile is { hasLockedTile: true, lockedTile.fogIndex: 1 }));
        Assert.Equal("Mist 1 lifts first.", Answer(static tile => tile is { hasLockedTile: true, lockedTile.fogIndex: 3 }));
        Assert.Equal("Twig. Another one wakes it.", Answer(static tile => Thing(tile) is { isDeadObject: true }));
        Assert.Null(Answer(static tile => Thing(tile) is { isDeadObject: false, id.value: "firewood_1" }));
        UnlockFogActionSystem.UnlockNextFog();
        game.Run(2);
        // The land may have come in another way: what counts is who has not been heard.
        Assert.Equal("Bram's talk comes first.", Answer(static tile => tile is { hasLockedTile: true, lockedTile.fogIndex: 2 }));
        GameDriver.Contexts.player.completedConversations.ids.AddRange(["talk_fire_2", "talk_fire_3"]);
        StoryFixture.Talk("talk_fire_4", 0, 2);
        Assert.Equal("Bram's talk comes first.", Answer(static tile => tile is { hasLockedTile: true, lockedTile.fogIndex: 2 }));

        var isle = GameDriver.Contexts.game.GetGroup(GameMatcher.PremiumLand).GetSingleEntity()!;
        GameDriver.Contexts.game.cameraEntity!.ReplaceCameraPosition(isle.position.value, false);
        game.Run(0.1f);
        Assert.Equal("The sign opens Willow Isle.", Answer(static tile => tile is { hasLockedTile: true, isPremiumLandTile: true }));
        isle.isUnlockable = true;
        game.Run(2);
        Assert.EndsWith(". Another one wakes it.", Answer(static tile => tile.isPremiumLandTile && Thing(tile) is { isDeadObject: true }));

        string? Answer(Predicate<GameEntity> isMeant)
        {
            game.Touch(GameDriver.Contexts.game.GetGroup(GameMatcher.Tile).GetEntities().First(tile => isMeant(tile) && IsInView(tile)).gridElement.position);
            game.Run(0.1f);
            var answer = FloatingTextManager.Instance.SceneObject.GetInChildren<PlateText>()?.text.Text;
            game.Run(3);
            return answer;
        }

        static GameEntity? Thing(GameEntity tile) =>
            tile.gridElement.entityGrid.Get(EntityGrid.OBJECTS, tile.gridElement.position, out var thing) ? thing : null;

        static bool IsInView(GameEntity tile)
        {
            var point = GameDriver.ScreenPoint(tile.gridElement.position);
            return point.x > 60 && point.x < Screen.Size.x - 60 && ScreenRay.First(point) == null;
        }
    }

    private static GameEntity Cover(int x, int land, string? revealed = null, int deadIndex = 0)
    {
        Meadow.Grid.Get(EntityGrid.TILES, new Vector2Int(x, 0), out var tile);
        tile!.AddLockedTile(land, deadIndex, revealed);
        return tile;
    }
}
