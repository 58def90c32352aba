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
}
