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
        Assert.Equal(before, gold["gold"]);

        // The button reaches over the edge of the cell.
        meadow.Game.Touch(Meadow.Point(0, -0.75f));
        Assert.Equal(before - 30, gold["gold"]);
        Assert.Equal([new(Vector2Int.Zero, "firewood_2")], Meadow.Objects);
        Assert.False(tile.hasLockedTile || tile.isUnlockable || tile.isConfirmFogClear);
        BoardRules.AssertSound(Meadow.Context);
    }

    [Theory]
    [InlineData(0, "chest_2")]
    [InlineData(1, "stone_1")]
    public void What_is_bought_out_of_the_mist_is_selected_when_it_is_awake(int deadIndex, string selected)
    {
        using var meadow = new Meadow(3, 1);
        GameDriver.Contexts.player.currency.dict["gold"] = 100;
        meadow.Put("stone_1", 2, 0).Select();
        var tile = Cover(0, land: 1, revealed: "chest_2");
        tile.lockedTile.deadIndex = deadIndex;
        tile.AddFogClearRequirement("gold", 30);
        tile.isUnlockable = true;
        meadow.Game.Step();

        meadow.Tap(0, 0);
        meadow.Tap(0, 0);
        Assert.Equal("chest_2", Meadow.Objects[Vector2Int.Zero]);
        Assert.Equal(selected, Meadow.Context.selectedCampObjectEntity?.id.value);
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

    [Theory]
    [InlineData(1125, 2436)]
    [InlineData(2000, 1125)]
    public void The_player_sees_every_land_that_opens(int width, int height)
    {
        using var game = new GameDriver(width: width, height: height);
        var context = GameDriver.Contexts.game;
        foreach (var land in context.GetGroup(GameMatcher.LockedLand.NoneOf(GameMatcher.PremiumLand)).GetEntities().Select(static land => land.lockedLand.index).Order())
        {
            var tiles = context.GetEntitiesWithLockedTile(land).Select(static tile => (Vector2)tile.position.value).ToArray();
            UnlockFogActionSystem.UnlockNextFog();
            game.Run(1);
            UIManager.Instance!.HideAllPopups();
            var view = WorldCamera.Main!.View;
            Assert.All(tiles, tile => Assert.True(view.Contains(tile), $"{tile} of land {land} is not in {view}"));
            var bounds = context.cameraEntity!.cameraBounds;
            Assert.InRange(view.X, bounds.originX + bounds.minX, bounds.originX + bounds.maxX - view.Width);
            Assert.InRange(view.Y, bounds.originY + bounds.minY, bounds.originY + bounds.maxY - view.Height);
        }
        Assert.Empty(game.Faults);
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
        game.Run(0.5f);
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
    public void Mist_begins_to_lift_when_nothing_lies_over_the_board()
    {
        using var meadow = new Meadow(1, 1);
        var tile = Cover(0, land: 1);
        meadow.Game.Step();
        UIManager.Instance!.ShowPopup(UIIDs.Popups.SETTINGS);
        meadow.Game.Run(0.5f);
        tile.isUnlockable = true;
        tile.isTapped = true;
        meadow.Game.Run(3);
        var mist = tile.view.controller.sceneObject.GetInChildren<LiftingMist>()!;
        Assert.Equal(1, mist.cloud.Alpha);

        UIManager.Instance.HideAllPopups();
        meadow.Game.Run(3);
        Assert.Equal(0, mist.cloud.Alpha);
    }

    [Fact]
    public void The_card_tells_what_that_waits_for_which_cannot_be_selected_yet()
    {
        using var game = new GameDriver();
        game.Run(0.5f);
        var card = UIManager.Instance!.SceneObject.GetInChildren<SelectedObjectPanel>()!;
        Assert.Equal("Mist 1: First help Bram.", Answer(static tile => tile is { hasLockedTile: true, lockedTile: { fogIndex: 1, deadObjectId: null or "" } }));
        Assert.Equal("Mist 3: It lifts later. First help Bram with mist 1.", Answer(static tile => tile is { hasLockedTile: true, lockedTile.fogIndex: 3 }));
        Assert.Equal("Log: Asleep. Drag another one onto it, and it wakes up.", Answer(static tile => Thing(tile) is { isDeadObject: true, id.value: "firewood_3" }));
        // It is not selected, so nobody can sell it; but its chain may be looked up.
        Assert.Equal([card.infoButton], card.SceneObject.GetAllInChildren<Button>().Where(static button => button.IsActive));

        GameDriver.Contexts.game.GetGroup(GameMatcher.DeadObject).GetEntities().First(static thing => thing.id.value == "firewood_3").isDeadObject = false;
        game.Run(0.5f);
        Assert.Equal(": Tap an object to see its description", Told());
        Assert.Equal("Twig", Answer(static tile => Thing(tile) is { isDeadObject: false, id.value: "firewood_1" })?.Split(':')[0]);
        UnlockFogActionSystem.UnlockNextFog();
        game.Run(3);
        Assert.Equal("Log: Asleep under the mist. Another one will wake it.", Answer(static tile => tile is { hasLockedTile: true, isUnlockable: true, lockedTile.deadObjectId: "firewood_3" }));
        // The thing selected before still is, and a touch brings its words back.
        Assert.StartsWith("Twig", Answer(static tile => Thing(tile) is { isDeadObject: false, id.value: "firewood_1", hasSelectedCampObject: true }));
        Assert.Empty(FloatingTextManager.Instance.SceneObject.GetAllInChildren<AnswerText>());

        string Told() => $"{card.titleText.Text}: {card.descriptionText.Text}";

        string Answer(Predicate<GameEntity> isMeant)
        {
            var tile = GameDriver.Contexts.game.GetGroup(GameMatcher.Tile).GetEntities().First(tile => isMeant(tile) && IsInView(tile));
            game.Touch(tile.gridElement.position);
            game.Run(0.1f);
            return Told();
        }

        static GameEntity? Thing(GameEntity tile) => tile.gridElement.entityGrid.Get(EntityGrid.OBJECTS, tile.gridElement.position, out var thing) ? thing : null;

        static bool IsInView(GameEntity tile)
        {
            var point = GameDriver.ScreenPoint(tile.gridElement.position);
            return point.x > 60 && point.x < Screen.Size.x - 60 && ScreenRay.First(point) == null;
        }
    }

    [Fact]
    public void A_wide_window_shows_all_open_rows_after_each_of_the_first_lands()
    {
        using var game = new GameDriver(width: 1600, height: 900);
        for (var land = 1; land <= 5; land++)
        {
            UnlockFogActionSystem.UnlockNextFog();
            game.Run(2);
        }
        var rows = GameDriver.Contexts.game.GetGroup(GameMatcher.Tile).GetEntities().Where(static tile => !tile.hasLockedTile || tile.isUnlockable)
            .Select(static tile => WorldCamera.Main!.WorldToScreen(tile.position.value).y).ToArray();
        var shelf = SelectedObjectPanel.ShelfHeight * WideWindowScale.OfPanels;
        Assert.InRange(rows.Min(), shelf, Screen.Height);
        Assert.InRange(rows.Max(), shelf, Screen.Height);
    }

    private static GameEntity Cover(int x, int land, string? revealed = null, int deadIndex = 0)
    {
        Meadow.Grid.Get(EntityGrid.TILES, new Vector2Int(x, 0), out var tile);
        tile!.AddLockedTile(land, deadIndex, revealed);
        return tile;
    }
}
