using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>How the view moves over the board: pulled, held at an edge, and led by the game.</summary>
public sealed class CameraTests
{
    [Fact]
    public void The_ground_sticks_to_the_finger_and_gives_way_at_the_edge()
    {
        using var meadow = new Meadow(2, 2);
        meadow.Game.Run(0.5f); // the first talk has just ended
        var (camera, host, finger) = (Meadow.Camera, meadow.Game.Host, new Vector2(200, 900));
        var ground = WorldCamera.Main!.ScreenToWorld(finger);
        host.Touch(0, finger);
        host.Step();
        for (var i = 0; i < 5; i++)
        {
            host.Move(0, finger += new Vector2(30, 60));
            host.Step();
            Assert.Equal(0, Vector2.Distance(ground, WorldCamera.Main.ScreenToWorld(finger)), 0.01f);
        }
        host.Release(0, finger);

        // Far beyond the edge the view stretches a little, and less and less.
        var edge = camera.cameraBounds.minY + camera.orthographic.HalfHeight();
        for (var i = 0; i < 5; i++)
            meadow.Game.Drag(new Vector2(500, 500), new Vector2(500, 2300), frames: 20);
        Assert.InRange(camera.position.value.y, edge * 1.5f, edge - 0.1f);

        // Left alone it comes back to the edge, and the next pull moves it as far as any other.
        meadow.Game.Run(2);
        Assert.Equal(edge, camera.position.value.y, 0.1f);
        var (start, way) = (camera.position.value.y, new Vector2(0, -600));
        meadow.Game.Drag(new Vector2(500, 1800), new Vector2(500, 1800) + way, frames: 60);
        Assert.Equal(start + 600 / WorldCamera.Main.Zoom, camera.position.value.y, 0.3f);
    }

    [Fact]
    public void After_a_swift_pull_the_view_glides_on_ever_slower_until_a_press_holds_it()
    {
        using var meadow = new Meadow(9, 9);
        meadow.Game.Run(0.5f); // the first talk has just ended
        var camera = Meadow.Camera;
        meadow.Game.Drag(new Vector2(500, 900), new Vector2(700, 900), frames: 8);
        var (place, pace) = (camera.position.value, float.PositiveInfinity);
        for (var frame = 0; frame < 20; frame++)
        {
            meadow.Game.Step();
            var step = Vector3.Distance(camera.position.value, place);
            Assert.InRange(step, 0.001f, pace);
            (place, pace) = (camera.position.value, step);
        }
        meadow.Game.Host.Touch(0, new Vector2(500, 900));
        meadow.Game.Run(0.5f);
        Assert.Equal(place, camera.position.value);
    }

    [Fact]
    public void The_ground_can_be_pulled_by_the_sign_of_a_land()
    {
        using var game = new GameDriver();
        var camera = GameDriver.Contexts.game.cameraEntity!;
        var land = GameDriver.Contexts.game.GetGroup(GameMatcher.PremiumLand).GetEntities()[0].view.controller.sceneObject;
        camera.ReplaceCameraPosition(land.Transform.Position, false);
        game.Run(0.1f);
        var (sign, start) = (land.GetInChildren<Button>()!.Rect, camera.position.value);
        game.Drag(Middle(), Middle() + new Vector2(200, 0));
        game.Run(1);
        Assert.True(camera.position.value.x < start.x - 1);
        Assert.False(UIManager.Instance!.HasActivePopup);
        game.Touch(Middle());
        game.Step();
        Assert.True(UIManager.Instance.IsActive(UIIDs.Popups.PREMIUM_LAND));

        Vector2 Middle() => sign.LocalToScreen(sign.Rect.Center);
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

    /// <summary>
    /// So that things can be carried out of sight. Only the outermost part of the window moves the view, and only under a hand that
    /// rests there.
    /// </summary>
    [Theory]
    [InlineData(0.84f, 0.5f, 0, 0)]
    [InlineData(1, 0.5f, 7.5f, 0)]
    [InlineData(0.925f, 0.675f, 3.75f, 3.75f)]
    [InlineData(0.5f, 0, 0, -7.5f)]
    [InlineData(1.5f, 0.5f, 7.5f, 0)] // the mouse has left the window
    public void Held_at_the_edge_a_thing_takes_the_view_along(float x, float y, float right, float up)
    {
        using var meadow = new Meadow(21, 21);
        Meadow.Camera.ReplaceCameraBounds(0, 0, -50, -50, 50, 50, 1, 1);
        meadow.Put("firewood_1", 10, 10);
        var (host, start) = (meadow.Game.Host, (Vector2)Meadow.Camera.position.value);
        host.Touch(0, Meadow.Point(10, 10));
        host.Step();
        host.Move(0, new Vector2(x, y) * Screen.Size);
        host.Run(0.48f);
        Assert.Equal(start, (Vector2)Meadow.Camera.position.value);
        host.Run(1.05f);
        Assert.Equal(0, Vector2.Distance(start + new Vector2(right, up), Meadow.Camera.position.value), 0.3f);
    }

    [Fact]
    public void What_is_dropped_near_the_edge_lands_where_the_player_saw_the_place()
    {
        using var meadow = new Meadow(6, 15);
        var twig = meadow.Put("firewood_1", 2, 7);
        var (host, view) = (meadow.Game.Host, Meadow.Camera.position.value);
        host.Touch(0, Meadow.Point(2, 7));
        host.Step();
        // The hand looks for its place.
        foreach (var x in (int[])[1, 3, 5])
        {
            host.Move(0, Meadow.Point(x, 12));
            host.Run(0.4f);
        }
        host.Release(0, Meadow.Point(5, 12));
        host.Run(0.1f);
        Assert.Equal((new Vector2Int(5, 12), view), (twig.gridElement.position, Meadow.Camera.position.value));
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
    public void Where_the_view_has_glided_it_stays()
    {
        using var meadow = new Meadow(2, 2);
        var camera = Meadow.Camera;
        camera.GlideTo(new Vector2(2, 5), 1, 0.2f);
        meadow.Game.Run(0.5f);
        meadow.Game.Host.Resize(1600, 1000);
        meadow.Game.Run(0.1f);
        Assert.Equal(new Vector2(2, 5), (Vector2)camera.position.value);

        // Out of the stage it would be thrown back by the next press.
        camera.GlideTo(new Vector2(100, 5), 1, 0.2f);
        meadow.Game.Run(0.5f);
        var place = camera.position.value;
        Assert.Equal(15, place.x + WorldCamera.Main!.View.Width / 2, 0.01f);
        meadow.Game.Host.Touch(0, Screen.Size / 2);
        meadow.Game.Run(0.1f);
        Assert.Equal(0, Vector3.Distance(place, camera.position.value), 0.01f);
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
}
