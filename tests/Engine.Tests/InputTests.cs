using Xunit;

namespace Hollowmarch.Engine.Tests;

public sealed class InputTests : IDisposable
{
    private readonly HeadlessHost host = new();

    public void Dispose() => host.Dispose();

    [Fact]
    public void A_finger_comes_down_is_held_moves_and_leaves()
    {
        host.Touch(7, new Vector2(1, 1));
        Assert.Empty(Input.Fingers);
        host.Step();
        var finger = Assert.Single(Input.Fingers);
        Assert.Equal((FingerPhase.Down, new Vector2(1, 1)), (finger.Phase, finger.Position));
        host.Step();
        Assert.Equal(FingerPhase.Held, finger.Phase);
        host.Move(7, new Vector2(2, 1));
        host.Move(7, new Vector2(3, 1));
        host.Step();
        Assert.Equal((new Vector2(1, 1), new Vector2(3, 1)), (finger.PreviousPosition, finger.Position));
        host.Release(7, new Vector2(4, 1));
        host.Step();
        Assert.Equal((FingerPhase.Up, new Vector2(4, 1)), (finger.Phase, finger.Position));
        host.Step();
        Assert.Empty(Input.Fingers);
    }

    [Fact]
    public void Quick_clicks_within_one_frame_are_all_seen()
    {
        for (var i = 0; i < 2; i++)
        {
            host.Touch(0, new Vector2(i, 0));
            host.Move(0, new Vector2(i, 5));
            host.Release(0, new Vector2(i, 5));
        }
        var seen = new List<string>();
        for (var i = 0; i < 5; i++)
        {
            host.Step();
            seen.AddRange(Input.Fingers.Select(finger => $"{finger.Phase} {finger.Position.x},{finger.Position.y}"));
        }
        Assert.Equal(["Down 0,0", "Up 0,5", "Down 1,0", "Up 1,5"], seen);
    }

    [Fact]
    public void Minimising_loses_what_is_held()
    {
        host.Touch(0, default);
        Input.Post(InputEvent.KeyDown(Key.Left));
        host.Step();
        host.Pause(true);
        host.Pause(false);
        host.Step();
        Assert.True(Assert.Single(Input.Fingers) is { Phase: FingerPhase.Lost });
        Assert.False(Input.KeyHeld(Key.Left));
        host.Step();
        Assert.Empty(Input.Fingers);
    }

    [Fact]
    public void One_finger_can_be_taken_away_alone()
    {
        host.Touch(1, default);
        host.Touch(2, default);
        host.Step();
        Input.Post(InputEvent.Cancel(1, default));
        host.Step();
        Assert.Equal([FingerPhase.Lost, FingerPhase.Held], Input.Fingers.Select(static finger => finger.Phase));
    }

    [Fact]
    public void Keys_text_and_wheel_last_one_frame()
    {
        Input.Post(InputEvent.KeyDown(Key.Enter));
        Input.Post(InputEvent.KeyDown(Key.Enter));
        host.Text("a");
        host.Text("ß");
        host.Wheel(1);
        host.Wheel(0.5f);
        host.Step();
        Assert.True(Input.KeyPressed(Key.Enter) && Input.KeyHeld(Key.Enter));
        Assert.Equal([new KeyPress(Key.Enter, false), new KeyPress(Key.Enter, true)], Input.KeyPresses);
        Assert.Equal(("aß", 1.5f), (Typed, Input.Wheel));
        host.Step();
        Assert.True(!Input.KeyPressed(Key.Enter) && Input.KeyHeld(Key.Enter));
        Assert.Equal(("", 0f), (Typed, Input.Wheel));
    }

    /// <summary>What it has pressed gives it away, for whatever lies behind.</summary>
    [Fact]
    public void A_finger_can_come_down_once_more_where_it_did()
    {
        host.Touch(0, new Vector2(5, 5));
        host.Step();
        host.Move(0, new Vector2(45, 5));
        host.Step();
        Input.PressAgain(0);
        Assert.Equal(FingerPhase.Lost, Assert.Single(Input.Fingers).Phase);
        host.Move(0, new Vector2(50, 5));
        host.Release(0, new Vector2(60, 5)); // a quick hand has let go already
        foreach (var (phase, place) in ((FingerPhase, float)[])[(FingerPhase.Down, 5), (FingerPhase.Up, 60)])
        {
            host.Step();
            Assert.Equal((phase, new Vector2(place, 5)), (Assert.Single(Input.Fingers).Phase, Input.Fingers[0].Position));
        }
        host.Step();
        Assert.Empty(Input.Fingers);
    }

    private static string Typed => string.Concat(Input.Keystrokes.Select(static stroke => stroke.Text));
}
