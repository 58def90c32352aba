using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class CameraTests
{
    [Fact]
    public void The_ground_sticks_to_the_finger_and_gives_way_at_the_edge()
    {
        using var meadow = new Meadow(2, 2);
        var camera = Meadow.Camera;
        var start = new Vector2(200, 400);
        var ground = WorldCamera.Main!.ScreenToWorld(start);
        meadow.Game.Drag(start, start + new Vector2(150, 300), frames: 5);
        Assert.Equal(0, Vector2.Distance(ground, WorldCamera.Main.ScreenToWorld(start + new Vector2(150, 300))), 0.5f);

        // Far beyond the edge the view stretches a little, and less and less.
        var edge = camera.cameraBounds.minY + camera.orthographic.HalfHeight();
        for (var i = 0; i < 5; i++)
            meadow.Game.Drag(new Vector2(500, 500), new Vector2(500, 2300), frames: 20);
        Assert.InRange(camera.position.value.y, edge * 1.5f, edge - 0.1f);

        meadow.Game.Run(2);
        camera.ReplaceCameraPosition(new Vector3(0, -100), false);
        meadow.Game.Step();
        Assert.Equal(edge, camera.position.value.y, 3);
    }

    [Fact]
    public void After_a_swift_pull_the_ground_soon_lies_still_and_a_press_holds_it_at_once()
    {
        using var meadow = new Meadow(9, 9);
        meadow.Game.Run(0.5f); // a pull at a cell that has just become free is meant for what was there
        var camera = Meadow.Camera;
        Pull();
        var released = camera.position.value;
        meadow.Game.Run(0.1f);
        var held = camera.position.value;
        Assert.NotEqual(released, held);
        meadow.Game.Host.Touch(0, new Vector2(500, 900));
        meadow.Game.Run(0.5f);
        Assert.Equal(held, camera.position.value);
        meadow.Game.Host.Release(0, new Vector2(500, 900));
        meadow.Game.Run(1);

        Pull();
        meadow.Game.Run(0.6f);
        var rest = camera.position.value;
        meadow.Game.Run(1);
        Assert.Equal(rest, camera.position.value);

        void Pull() => meadow.Game.Drag(new Vector2(500, 900), new Vector2(700, 900), frames: 8);
    }

    [Fact]
    public void Glide_and_rest_are_one_motion_that_only_grows_slower()
    {
        using var game = new GameDriver(width: 800, height: 1200);
        game.Run(2);
        var camera = GameDriver.Contexts.game.cameraEntity!;
        game.Drag(Screen.Size / 2, Screen.Size / 2 + new Vector2(60, 120), frames: 6);
        var (place, pace) = ((Vector2)camera.position.value, float.PositiveInfinity);
        for (var frame = 0; frame < 60; frame++)
        {
            game.Step();
            var step = Vector2.Distance(camera.position.value, place);
            Assert.InRange(step, 0, pace + 0.01f);
            (place, pace) = (camera.position.value, step);
        }
        Assert.Equal(0, pace);
    }

    [Fact]
    public void While_the_game_moves_the_view_no_press_hits_what_was_not_meant()
    {
        using var meadow = new Meadow(21, 3);
        meadow.Put("firewood_1", 10, 1);
        var camera = Meadow.Camera;
        camera.ReplaceCameraTarget((Vector2)camera.position.value + new Vector2(6, 0), camera.GetZoom(), 0.65f, Easing.Functions.CubicEaseInOut);
        meadow.Game.Run(0.3f);
        meadow.Game.Touch(Meadow.Point(10, 1));
        Assert.Null(Meadow.Context.selectedCampObjectEntity);
        meadow.Game.Run(0.6f);
        meadow.Game.Touch(Meadow.Point(10, 1));
        Assert.NotNull(Meadow.Context.selectedCampObjectEntity);
    }

    [Fact]
    public void Pulled_far_over_the_edge_the_view_still_follows_the_next_pull()
    {
        using var meadow = new Meadow(2, 2);
        for (var i = 0; i < 2; i++)
        {
            meadow.Game.Drag(new Vector2(500, 1900), new Vector2(500, 1100), frames: 8);
            meadow.Game.Run(1);
        }
        var before = WorldCamera.Main!.ScreenToWorld(Vector2.Zero);
        meadow.Game.Host.Touch(0, new Vector2(500, 1100));
        meadow.Game.Run(0.1f);
        meadow.Game.Host.Release(0, new Vector2(500, 1100));
        meadow.Game.Run(0.5f);
        Assert.Equal(before, WorldCamera.Main.ScreenToWorld(Vector2.Zero));
        meadow.Game.Drag(new Vector2(500, 1100), new Vector2(500, 1800), frames: 60);

        var moved = before.y - WorldCamera.Main.ScreenToWorld(Vector2.Zero).y;
        var pulled = WorldCamera.Main.ScreenToWorld(new Vector2(0, 700)).y - WorldCamera.Main.ScreenToWorld(Vector2.Zero).y;
        Assert.InRange(moved, pulled * 0.95f, pulled * 1.5f);
    }

    [Fact]
    public void However_often_a_player_pulls_the_end_of_the_world_stays_out_of_sight()
    {
        using var game = new GameDriver();
        game.EnterCamp();
        var camera = GameDriver.Contexts.game.cameraEntity!;
        for (var i = 0; i < 60; i++)
            game.Drag(new Vector2(300, 1900), new Vector2(900, 1900), frames: 3);
        var edge = camera.cameraBounds.originX + camera.cameraBounds.minX;
        Assert.InRange(WorldCamera.Main!.View.X, edge - 2, edge);
    }

    [Theory]
    [InlineData(540, 960)]
    [InlineData(1600, 900)]
    public void Left_in_the_forest_the_view_returns_to_the_land(int width, int height)
    {
        using var game = new GameDriver(width: width, height: height);
        game.Run(1);
        var camera = GameDriver.Contexts.game.cameraEntity!;
        var (middle, pull) = (Screen.Size / 2, new Vector2(0, Screen.Height * 0.3f));
        camera.ReplaceCameraPosition(new Vector3(0, -100), false);
        game.Step();
        game.Drag(middle - pull / 2, middle + pull / 2);
        game.Run(2);
        var seen = WorldCamera.Main!.View;
        var free = new Rect(seen.X, seen.Y + seen.Height * 0.25f, seen.Width, seen.Height * 0.55f);
        Assert.True(GameDriver.Contexts.game.GetGroup(GameMatcher.Tile).GetEntities().Count(tile => free.Contains(tile.position.value)) > 8);
        Assert.Empty(game.Faults);
    }

    /// <summary>Outer columns lie where a held object moves the view: a player must be able to aim there.</summary>
    [Theory]
    [InlineData("firewood_1", 3, 0)]
    [InlineData("stone_1", 0.5f, 0)]
    [InlineData("stone_1", 1.6f, 5)]
    public void The_view_waits_while_a_player_aims_at_the_edge(string target, float seconds, float expected)
    {
        using var meadow = new Meadow(21, 3);
        meadow.Put("firewood_1", 10, 1);
        meadow.Put(target, 13, 1);
        var (host, edge) = (meadow.Game.Host, Meadow.Point(13, 1));
        Assert.InRange(edge.x, Screen.Width * 0.85f, Screen.Width);
        var start = Meadow.Camera.position.value.x;

        host.Touch(0, Meadow.Point(10, 1));
        host.Step();
        // On its way along the edge the finger does not rest.
        for (var i = 12; i >= 0; i--)
        {
            host.Move(0, edge + new Vector2(0, i * 40));
            host.Run(0.1f);
        }
        Assert.Equal(start, Meadow.Camera.position.value.x);
        host.Run(seconds - 0.1f);
        Assert.Equal(start + expected, Meadow.Camera.position.value.x, expected * 0.3f);

        // Let go where nothing can stand: the object flies home, and the view shows it.
        var outside = new Vector2(Screen.Width - 1, edge.y + 600);
        host.Move(0, outside);
        host.Run(3);
        Assert.False(IsHomeSeen());
        // The last column is in easy reach by now, so the view has stopped.
        Assert.InRange(Meadow.Point(20, 1).x, Screen.Width * 0.8f, Screen.Width * 0.86f);
        host.Release(0, outside);
        host.Run(1);
        Assert.True(IsHomeSeen());

        static bool IsHomeSeen() => WorldCamera.Main!.View.Contains(Meadow.Grid.Presenter.GetWorldPosition(new Vector2Int(10, 1)));
    }

    /// <summary>Ground that moves by itself lets the next pull take the wrong thing.</summary>
    [Fact]
    public void A_sign_points_to_what_lands_out_of_sight_and_the_ground_stays()
    {
        using var meadow = new Meadow(21, 3);
        var start = Meadow.Camera.position.value;
        var layer = UIManager.Instance!.SceneObject.GetInChildren<LandingSign>()!.SceneObject;
        var sign = layer.Find("LandingSign")!;
        Spawn(10, 1);
        meadow.Game.Run(1);
        Assert.False(sign.ActiveSelf);

        Spawn(18, 1);
        Spawn(19, 1, "stone_1");
        meadow.Game.Run(1);
        Assert.Equal(("stone_1", "2"), (sign.GetInChildren<ObjectPreview>()!.objectId, sign.GetInChildren<Label>()!.Text));
        Assert.Equal(90, sign.Find("Turned")!.Transform.Rotation, 1f);
        var place = sign.Rect.LocalToScreen(Vector2.Zero);
        Assert.InRange(place.x, Screen.Width * 0.8f, Screen.Width);

        // What lies below can be taken.
        var below = Meadow.Grid.Presenter.GetGridPosition(WorldCamera.Main!.ScreenToWorld(place));
        var thing = meadow.Put("firewood_1", below.x, below.y);
        meadow.Game.Touch(place);
        Assert.True(thing.hasSelectedCampObject);
        meadow.Game.Run(13);
        Assert.False(sign.ActiveSelf);
        Assert.Equal(start, Meadow.Camera.position.value);
        Assert.Empty(meadow.Faults);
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
        Assert.True(UIManager.Instance!.SceneObject.GetInChildren<LandingSign>()!.SceneObject.Find("LandingSign")!.ActiveSelf);
        meadow.Game.Run(5);
        Assert.Equal(start, Meadow.Camera.position.value);
    }

    /// <summary>What is merging, or on its way to its cell, cannot be held yet; a pull at it would throw the view far away.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_hand_that_reaches_too_early_for_a_new_thing_leaves_the_view_alone(bool isMerged)
    {
        using var meadow = new Meadow(9, 9);
        var start = Meadow.Camera.position.value;
        if (isMerged)
        {
            meadow.Put("firewood_1", 3, 3);
            meadow.Put("firewood_1", 5, 3);
            meadow.Drag(3, 3, 5, 3);
        }
        else
        {
            Spawn(5, 3);
            meadow.Game.Run(0.13f);
        }
        meadow.Drag(5, 3, 5, 6);
        meadow.Game.Run(1);
        Assert.Equal(start, Meadow.Camera.position.value);
        Assert.True(Meadow.Objects.ContainsKey(new(5, 3)), "The thing was in the hand");
    }

    [Fact]
    public void A_pull_at_what_has_just_gone_leaves_the_view_alone()
    {
        using var meadow = new Meadow(9, 9);
        var thing = meadow.Put("firewood_1", 5, 3);
        var start = Meadow.Camera.position.value;
        thing.RemoveFromGrid();
        thing.isDestroyed = true;
        meadow.Game.Run(0.3f);
        meadow.Drag(5, 3, 5, 6);
        meadow.Game.Run(1);
        Assert.Equal(start, Meadow.Camera.position.value);
        meadow.Drag(5, 3, 5, 6);
        Assert.NotEqual(start, Meadow.Camera.position.value);
    }

    /// <summary>Later the camp is larger than the window.</summary>
    [Fact]
    public void From_a_far_land_the_view_returns_to_the_middle_of_the_camp()
    {
        using var game = new GameDriver();
        for (var land = 1; land <= 8; land++)
        {
            UnlockFogActionSystem.UnlockNextFog();
            game.Run(0.1f);
        }
        game.Run(1);
        Assert.False(IsFireSeen());
        UIManager.Instance!.HideAllPopups();
        game.Run(4);
        Assert.True(IsFireSeen());

        static bool IsFireSeen() => WorldCamera.Main!.View.Grow(-1).Contains(Vector2.Zero);
    }

    [Theory]
    [InlineData(800, 1200)]
    [InlineData(1280, 800)]
    public void The_view_stays_with_an_isle_that_the_player_has_opened_until_he_drags_on(int width, int height)
    {
        using var game = new GameDriver(width: width, height: height);
        game.Drag(Screen.Size / 2, Screen.Size / 2 + new Vector2(130, 70), frames: 30);
        game.Run(3);
        var camera = GameDriver.Contexts.game.cameraEntity!;
        var isle = GameDriver.Contexts.game.GetGroup(GameMatcher.PremiumLand).GetEntities()
            .Single(static land => land.premiumLand.iapConfigId == "land_willow_isle").position.value;
        Assert.False(WorldCamera.Main!.View.Contains(isle));
        PurchaseExtensions.Deliver("land_willow_isle");
        game.Run(1.2f);
        Assert.True(WorldCamera.Main.View.Contains(isle));
        var place = camera.position.value;
        game.Run(10);
        Assert.Equal(place, camera.position.value);
        game.Drag(Screen.Size / 2, Screen.Size / 2 + new Vector2(130, 70), frames: 30);
        game.Run(3);
        Assert.NotEqual(place, camera.position.value);
        Assert.Empty(game.Faults);
    }

    [Theory]
    [InlineData(1 / 60f)]
    [InlineData(1.5f)]
    public void A_camera_move_ends_exactly_and_returns_its_lock(float frame)
    {
        using var meadow = new Meadow(2, 2);
        var camera = Meadow.Camera;
        camera.AddCameraTarget(new Vector2(3, 4), 0.5f, 0.5f, Easing.Functions.QuarticEaseOut);
        meadow.Game.Step();
        // Another goal on the way takes no second lock.
        camera.ReplaceCameraTarget(new Vector2(1, 2), 0.7f, 0.2f, Easing.Functions.QuarticEaseOut);
        camera.ReplaceCameraTarget(new Vector2(1, 2), 0.7f, 0.2f, Easing.Functions.QuarticEaseOut);
        meadow.Game.Step();
        Assert.Equal(1, camera.cameraLocked.lockerAmount);
        for (var time = 0f; time < 1; time += frame)
            meadow.Game.Step(frame);

        Assert.Equal(new Vector3(1, 2, -10), camera.position.value);
        Assert.Equal(0.7f, camera.orthographic.zoom);
        Assert.False(camera.hasCameraTarget || camera.hasCameraLocked);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Showing_a_place_returns_input_and_screens(bool isStageLeft)
    {
        using var meadow = new Meadow(2, 2);
        var (camera, input) = (Meadow.Camera, GameDriver.Contexts.input);
        var home = camera.position.value;
        Meadow.Context.SetFocus(new Vector3(5, 5), 0.5f, 0.5f);
        meadow.Game.Run(1);
        Assert.True(input.isInputDisabled);
        Assert.False(UIManager.Instance!.SceneObject.ActiveSelf);
        Assert.Equal(5, camera.position.value.x);

        if (isStageLeft)
            camera.RemoveCameraBounds();
        meadow.Game.Run(isStageLeft ? 0.05f : 1);

        Assert.False(input.isInputDisabled || Meadow.Context.hasFocus || camera.hasCameraLocked);
        Assert.True(UIManager.Instance.SceneObject.ActiveSelf);
        if (!isStageLeft)
            Assert.Equal(home, camera.position.value);
    }

    [Fact]
    public void Another_window_shape_keeps_the_view_on_the_stage()
    {
        using var meadow = new Meadow(2, 2);
        var camera = Meadow.Camera;
        camera.ReplaceCameraPosition(new Vector3(100, 0), false);
        meadow.Game.Step();
        Assert.Equal(15, WorldCamera.Main!.View.XMax, 2);

        meadow.Game.Host.Resize(1600, 1000);
        meadow.Game.Run(0.1f);

        Assert.InRange(WorldCamera.Main.View.XMax, 0, 15.01f);
    }

    private static void Spawn(int x, int y, string id = "firewood_1")
    {
        var action = GameDriver.Contexts.action.CreateEntity();
        action.AddSpawnObjects(new() { [id] = 1 }, false, false);
        action.AddActionInfo(new() { activatePosition = Meadow.Grid.Presenter.GetWorldPosition(new Vector2Int(x, y)) });
    }
}
