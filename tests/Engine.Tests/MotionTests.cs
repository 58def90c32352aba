/*
 * Checks tweens, curves and animation clips by stepping a headless host by hand and reading where
 * the scene object thing then stands. Callbacks add a word to calls, which shows both that they
 * ran and how often. xUnit makes a new instance of the class for each test case, so host, thing
 * and calls start fresh, and Dispose closes the host afterwards. Step lengths matter: a new tween
 * spends its first frame on its start value, so several tests take a plain Step after making one,
 * and its length does not count.
 */
using Xunit;

namespace Hollowmarch.Engine.Tests;

public sealed class MotionTests : IDisposable
{
    private readonly HeadlessHost host = new();
    private readonly SceneObject thing = new("Thing");
    private readonly List<string> calls = [];

    public void Dispose() => host.Dispose();

    [Fact]
    public void A_tween_starts_after_its_delay_from_where_the_object_then_is()
    {
        Tween.MoveLocal(thing, new Vector3(10, 0), 1).Delay(0.5f).OnComplete(() => calls.Add("done"));
        host.Step();
        // The start is read when the delay ends, so this 2 counts and not the former 0. The four
        // steps of 0.25 below make 1 second, of which 0.5 lies after the delay: 2 + (10 - 2) * 0.5
        // = 6.
        thing.Transform.LocalPosition = new Vector3(2, 0);
        host.Step(0.25f);
        Assert.Equal(2, X);
        host.Step(0.25f);
        host.Step(0.25f);
        host.Step(0.25f);
        Assert.Equal(6, X, 1e-4);
        Assert.Empty(calls);
        // The steps now add up to 1.6 seconds, past the 1.5 of delay and duration together, and
        // the value stops exactly on 10.
        host.Step(0.3f);
        host.Step(0.3f);
        Assert.Equal(10, X);
        Assert.Equal(["done"], calls);
    }

    [Fact]
    public void A_long_first_frame_still_shows_the_start()
    {
        host.Step();
        Tween.MoveLocal(thing, new Vector3(10, 0), 0.2f);
        // The frame is longer than the whole tween; if its time were counted, X would be 10 at
        // once.
        host.Step(0.3f);
        Assert.Equal(0, X);
    }

    [Theory]
    [InlineData(false, 0, 0)]
    [InlineData(true, 10, 1)]
    public void Cancelling_completes_only_when_asked_to(bool complete, float place, int completions)
    {
        var other = new SceneObject("Other");
        Tween.MoveLocal(thing, new Vector3(10, 0), 1).OnComplete(() => calls.Add("done"));
        Tween.MoveLocal(other, new Vector3(10, 0), 1);
        host.Step();
        // Cancelling by object leaves the tweens of others running: other covers 10 * 0.3 = 3 in
        // the next step. With complete, thing jumps to its end and its callback runs once.
        Tween.CancelAll(thing, complete);
        host.Step(0.3f);
        Assert.Equal(place, X);
        Assert.Equal(completions, calls.Count);
        Assert.Equal(3, other.Transform.LocalPosition.x, 1e-4);
    }

    [Fact]
    public void Resting_objects_go_on_moving_and_destroyed_ones_end_in_silence()
    {
        Tween.MoveLocal(thing, new Vector3(10, 0), 0.2f).OnComplete(() => calls.Add("rested"));
        thing.SetActive(false);
        var gone = new SceneObject("Gone");
        var call = Tween.DelayedCall(gone, 0.1f, () => calls.Add("gone"));
        gone.Destroy();
        // Even a completing cancel runs no callback once the object is destroyed, while thing,
        // which is only switched off, keeps its tween and gets its callback.
        call.Cancel(complete: true);
        host.Run(0.3f);
        Assert.Equal(10, X);
        Assert.Equal(["rested"], calls);
    }

    [Fact]
    public void Endless_tweens_swing_back_or_start_again()
    {
        float swing = 0, round = 0;
        Tween.Value(0, 4, 1, value => swing = value).PingPong();
        Tween.Value(0, 4, 1, value => round = value).Loop();
        host.Step();
        // After 1.25 seconds swing has reached 4 and come back by 1, which gives 3, while round
        // has begun again at 0 and stands at 1. At 1.75 seconds they have traded places.
        for (var i = 0; i < 5; i++)
            host.Step(0.25f);
        Assert.Equal((3, 1), (swing, round));
        host.Step(0.25f);
        host.Step(0.25f);
        Assert.Equal((1, 3), (swing, round));
    }

    [Fact]
    public void Only_unscaled_tweens_move_while_time_stands_still()
    {
        Time.Scale = 0;
        Tween.MoveLocal(thing, new Vector3(10, 0), 0.1f);
        Tween.DelayedCall(thing, 0.1f, () => calls.Add("real")).Unscaled();
        host.Run(0.2f);
        Assert.Equal(0, X);
        Assert.Equal(["real"], calls);
    }

    [Fact]
    public void Callbacks_may_start_and_cancel_tweens_and_their_errors_end_only_themselves()
    {
        using var log = new LogCatcher();
        Tween.DelayedCall(null, 0, () => throw new InvalidOperationException("broken"));
        var victim = Tween.DelayedCall(null, 0, () => calls.Add("victim"));
        // The inner call is made while callbacks are running, so it waits for the next step even
        // with a delay of 0.
        Tween.DelayedCall(null, 0, () => Tween.DelayedCall(null, 0, () => calls.Add("next")));
        Tween.DelayedCall(null, 0, () => calls.Add("last"));
        victim.Cancel();
        host.Step();
        Assert.Equal(["last"], calls);
        host.Step();
        Assert.Equal(["last", "next"], calls);
        Assert.Equal(LogKind.Exception, Assert.Single(log.Entries).Kind);
    }

    [Fact]
    public void Curves_meet_their_keys_and_never_leave_their_range()
    {
        // The flat part between 1 and 2 must not be overshot by the curve that leads into it.
        // Outside the keys the nearest end value holds: 0 at time -1 and 0.5 at time 9.
        var curve = new Curve((0, 0), (1, 1), (2, 1), (4, 0.5f));
        Assert.Equal((0f, 0f, 1f, 0.5f, 0.5f), (curve.At(-1), curve.At(0), curve.At(1), curve.At(4), curve.At(9)));
        Assert.Equal(4, curve.Duration);
        for (var time = 0f; time < 4; time += 0.05f)
            Assert.InRange(curve.At(time), 0, 1.0001f);
    }

    [Fact]
    public void Clips_play_in_a_row_and_leave_alone_what_they_do_not_move()
    {
        var body = new SceneObject("Body", thing);
        body.Transform.Rotation = 33;
        var player = thing.Add<AnimationPlayer>();
        // Tracks find their object by name below the player; an empty name means the player's own
        // object.
        player.Add(new AnimationClip("intro", 0.5f).Scale("Body", (0, 0), (0.5f, 2)))
            .Add(new AnimationClip("idle", 1, loops: true).MoveX("", (0, 0), (1, 1)));
        Assert.False(player.Play("missing"));
        Assert.False(player.IsPlaying());

        player.Play("intro");
        player.Queue("idle");
        player.Sample();
        Assert.Equal(0, body.Transform.LocalScale.x);
        host.Step(0.25f);
        Assert.Equal(1, body.Transform.LocalScale.x, 1e-4);
        // The intro ends within this step, and idle starts at 0 without the 0.05 seconds left
        // over. The six quarter steps below are then one and a half loops, so X is 0.5.
        host.Step(0.3f);
        Assert.True(player.IsPlaying("idle"));
        Assert.Equal(2, body.Transform.LocalScale.x);
        for (var i = 0; i < 6; i++)
            host.Step(0.25f);
        Assert.Equal(0.5f, X, 1e-4);
        Assert.Equal((2, 33), (body.Transform.LocalScale.x, body.Transform.Rotation));

        // Play goes on from a time set before it, here the end. The scale is put to 1 in between,
        // so the 2 can only come from Sample.
        player.SetTime("intro", player.LengthOf("intro"));
        player.Play("intro");
        body.Transform.LocalScale = Vector3.One;
        player.Sample();
        Assert.Equal(2, body.Transform.LocalScale.x);
        thing.SetActive(false);
        Assert.False(player.IsPlaying());
    }

    [Fact]
    public void A_clip_goes_on_when_something_above_has_rested_and_ends_with_its_own_object()
    {
        var above = new SceneObject("above");
        thing.SetParent(above);
        var player = thing.Add<AnimationPlayer>();
        player.Add(new AnimationClip("way", 1).MoveX("", (0, 0), (1, 1)));
        player.Play("way");
        host.Step(0.25f);
        // The clip's time stands still while above rests, so only two of the three quarter steps
        // count.
        above.SetActive(false);
        host.Step(0.25f);
        above.SetActive(true);
        host.Step(0.25f);
        Assert.Equal(0.5f, X, 1e-4);

        above.SetActive(false);
        // Switching off the player's own object ends the clip, even though above had already
        // hidden it.
        thing.SetActive(false);
        thing.SetActive(true);
        above.SetActive(true);
        Assert.False(player.IsPlaying());
    }

    [Fact]
    public void What_appears_with_a_clip_is_never_seen_without_its_pose()
    {
        thing.SetActive(false);
        var player = thing.Add<AnimationPlayer>();
        player.Add(new AnimationClip("in", 1).MoveX("", (0, 5), (1, 6))).StartsWith = "in";
        // The pose is in place as soon as SetActive returns, before any step.
        thing.SetActive(true);
        Assert.Equal(5, X);
    }

    [Fact]
    public void Cross_fading_glides_from_the_present_pose()
    {
        var player = thing.Add<AnimationPlayer>();
        player.Add(new AnimationClip("far", 1).MoveX("", (0, 8)));
        thing.Transform.LocalPosition = new Vector3(4, 0);
        player.CrossFade("far", 0.4f);
        // A quarter of the fade has passed: 4 + (8 - 4) * 0.25 = 5.
        host.Step(0.1f);
        Assert.Equal(5, X, 1e-4);
        host.Step(0.3f);
        Assert.Equal(8, X, 1e-4);
    }

    private float X => thing.Transform.LocalPosition.x;
}
