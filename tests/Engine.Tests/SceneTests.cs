/*
 * Checks the life of scene objects and behaviours: the order of callbacks, waking, destruction,
 * parents, look-ups and closing. AddProbe attaches a Probe that writes into the shared list calls,
 * so the list shows the order across objects. The tests then act on the scene or step the host,
 * and Expect compares what has been written since the last check. Some callbacks come at once,
 * within the call that causes them, and others only during a Step, so where an Expect stands is
 * part of what is tested.
 */
using Xunit;

namespace Hollowmarch.Engine.Tests;

public sealed class SceneTests : IDisposable
{
    private readonly HeadlessHost host = new();
    private readonly List<string> calls = [];

    public void Dispose() => host.Dispose();

    [Fact]
    public void Callbacks_come_in_the_documented_order()
    {
        var sceneObject = new SceneObject("thing");
        AddProbe(sceneObject);
        Expect("awake", "enabled");
        host.Step();
        Expect("start", "frame", "late");
        sceneObject.SetActive(false);
        host.Step();
        Expect("disabled");
        // Being switched on again brings enabled but no second start.
        sceneObject.SetActive(true);
        host.Step();
        Expect("enabled", "frame", "late");
        // Exists turns false at once, but the object still takes part in the next frame and gets
        // disabled and destroyed after it.
        sceneObject.Destroy();
        Assert.False(sceneObject.Exists());
        Expect();
        host.Step();
        Expect("frame", "late", "disabled", "destroyed");
    }

    [Fact]
    public void Behaviours_wake_only_when_their_object_is_first_active()
    {
        var screen = new SceneObject("screen", active: false);
        var child = new SceneObject("child", screen);
        // Awake depends on the object being active, enabled also on the behaviour's own switch. So
        // this probe wakes with the screen but is enabled only when it is switched on itself.
        AddProbe(child, set: probe => probe.Enabled = false);
        host.Step();
        Expect();
        screen.SetActive(true);
        Expect("awake");
        child.Get<Probe>()!.Enabled = true;
        Expect("enabled");
    }

    [Fact]
    public void Fields_are_set_before_anything_wakes()
    {
        var awakeWith = "";
        // Waking waits until the lambda has returned. That is why Name, though set last, is in
        // both calls, and why switching Enabled off and on leaves a single enabled.
        new SceneObject("thing").Add<Probe>(probe =>
        {
            probe.Act = call => awakeWith += call + probe.Name;
            probe.Enabled = false;
            probe.Enabled = true;
            probe.Name = "!";
        });
        Assert.Equal("awake!enabled!", awakeWith);
    }

    [Fact]
    public void A_behaviour_made_during_a_frame_starts_in_the_next_one()
    {
        var sceneObject = new SceneObject("maker");
        AddProbe(sceneObject, "1 ", call =>
        {
            if (call == "start")
                AddProbe(sceneObject, "2 ");
        });
        host.Step();
        Expect("1 awake", "1 enabled", "1 start", "2 awake", "2 enabled", "1 frame", "1 late");
        host.Step();
        // Start comes right before a behaviour's own first frame and not in a round of its own, so
        // it stands after the frame of probe 1.
        Expect("1 frame", "2 start", "2 frame", "1 late", "2 late");
    }

    [Fact]
    public void An_exception_ends_only_its_callback()
    {
        using var log = new LogCatcher();
        var bad = new SceneObject("bad");
        // The probe records a call before it throws, so the lists below hold the failed callbacks
        // too.
        AddProbe(bad, "1 ", call => throw new InvalidOperationException(call));
        AddProbe(new SceneObject("good"), "2 ");
        host.Step();
        Expect("1 awake", "1 enabled", "2 awake", "2 enabled", "1 start", "1 frame", "2 start", "2 frame", "1 late", "2 late");
        bad.Destroy();
        host.Step();
        Expect("1 frame", "2 frame", "1 late", "2 late", "1 disabled", "1 destroyed");
        // The bad probe throws in awake, enabled, start, frame and late, then after Destroy in
        // frame, late, disabled and destroyed, which makes nine.
        Assert.Equal(9, log.Entries.Count(entry => entry.Kind == LogKind.Exception && entry.Text.StartsWith("bad: Probe: ")));
    }

    [Fact]
    public void A_child_that_moves_away_from_a_destroyed_parent_lives()
    {
        var parent = new SceneObject("parent");
        var saved = new SceneObject("saved", parent);
        var lost = new SceneObject("lost", parent);
        parent.Destroy();
        Assert.False(saved.Exists());
        // Children go with the parent they have when the destruction is carried out in the next
        // step, so leaving before then saves this one.
        saved.SetParent(null);
        Assert.True(saved.Exists());
        host.Step();
        Assert.True(saved.ActiveInHierarchy);
        Assert.False(lost.Exists() || lost.ActiveInHierarchy);
        Assert.Equal([saved], Scene.Current.RootObjects);
    }

    [Fact]
    public void What_is_made_by_last_callbacks_goes_too()
    {
        var parent = new SceneObject("parent");
        SceneObject? late = null;
        AddProbe(parent, act: call =>
        {
            if (call == "destroyed")
                AddProbe(late = new SceneObject("late", parent), "late ");
        });
        parent.Destroy();
        host.Step();
        // What late itself is told while its parent ends is left open; only the step after that
        // must be silent.
        calls.Clear();
        host.Step();
        Expect();
        Assert.False(late.Exists());
    }

    [Fact]
    public void Keeping_the_place_keeps_turn_and_size_too()
    {
        var turned = new SceneObject("turned");
        turned.Transform.Position = new Vector3(5, 0, 0);
        turned.Transform.Rotation = 90;
        turned.Transform.LocalScale = new Vector3(2, 2, 1);
        var thing = new SceneObject("thing");
        thing.Transform.Position = new Vector3(1, 2, 3);
        thing.Transform.LocalScale = new Vector3(-1, 1, 1);

        thing.SetParent(turned, keepPlace: true);

        // Rotation and scale are relative to the parent, so they undo its 90 degrees and its size
        // of 2. The corner (1, 1) is mirrored to (-1, 1) and moved by (1, 2), which gives (0, 3)
        // just as before the change of parent.
        Assert.Equal(-90, thing.Transform.Rotation, 3);
        Assert.Equal((-0.5f, 0.5f), (thing.Transform.LocalScale.x, thing.Transform.LocalScale.y));
        var corner = thing.Transform.LocalToRoot(new Vector2(1, 1));
        Assert.Equal((0f, 3f), (MathF.Round(corner.x, 4), MathF.Round(corner.y, 4)));
    }

    [Fact]
    public void Look_ups_see_active_objects_only()
    {
        // Comes first with the same name and tag, so a look-up that ignored activity would find
        // this one.
        new SceneObject("a", active: false) { Tag = "MainCanvas" };
        var shown = new SceneObject("a", new SceneObject("root")) { Tag = "MainCanvas" };
        Assert.Same(shown, Scene.Current.FindByTag("MainCanvas"));
        Assert.Same(shown, Scene.Current.FindByName("a"));
        shown.Destroy();
        Assert.Null(Scene.Current.FindByTag("MainCanvas"));
    }

    [Fact]
    public void Closing_tells_pause_then_quit_then_destroys()
    {
        AddProbe(new SceneObject("thing"));
        // Only a real change of state is told, so this call and the second Pause(true) leave no
        // entry. The step while paused brings neither start nor frame.
        host.Pause(false);
        host.Pause(true);
        host.Pause(true);
        host.Step();
        host.Pause(false);
        Expect("awake", "enabled", "pause", "resume");
        // Here the callbacks come at once, without a step.
        host.Quit();
        Expect("pause", "quit", "disabled", "destroyed");
    }

    /// <summary>
    /// The fields are set before the probe wakes, so awake is recorded too. The set action runs
    /// last and can override them.
    /// </summary>
    private void AddProbe(SceneObject sceneObject, string name = "", Action<string>? act = null, Action<Probe>? set = null) =>
        sceneObject.Add<Probe>(probe =>
        {
            probe.Name = name;
            probe.Act = act;
            probe.Calls = calls;
            set?.Invoke(probe);
        });

    /// <summary>
    /// Clears the list after comparing, so the next check sees only newer calls. Without arguments
    /// it demands that nothing was called.
    /// </summary>
    private void Expect(params string[] expected)
    {
        Assert.Equal(expected, calls);
        calls.Clear();
    }
}
