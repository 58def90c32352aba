/*
 * Checks when routines go on, wait and end, by stepping a headless host and comparing the entries
 * in steps. Steps writes one entry before each wait and one at its end, each with the frame
 * number, so "1@2" means that the first wait was over in frame 2. Waiter does the same around two
 * other routines, and Tidy reports through its finally block that a routine was closed. They all
 * run on probe, and the state of its scene object decides whether they go on.
 */
using Xunit;

namespace Hollowmarch.Engine.Tests;

public sealed class RoutineTests : IDisposable
{
    private readonly HeadlessHost host = new();
    private readonly Probe probe = new SceneObject("host").Add<Probe>();
    private readonly List<string> steps = [];

    public void Dispose() => host.Dispose();

    [Fact]
    public void The_first_step_runs_at_once_and_each_wait_takes_its_frames()
    {
        // Null and Seconds(0) each last until the next frame. The first EndOfFrame is over within
        // frame 2; the second is asked for at the end of that frame and so lasts until the end of
        // frame 3. A time scale of 0 holds none of them up.
        probe.StartRoutine(Steps(null, Wait.Seconds(0), Wait.EndOfFrame, Wait.EndOfFrame));
        Assert.Equal(["0@0"], steps);
        Time.Scale = 0;
        for (var i = 0; i < 5; i++)
            host.Step();
        Assert.Equal(["0@0", "1@1", "2@2", "3@2", "end@3"], steps);
    }

    [Theory]
    [InlineData(1, 0.5f, true)]
    [InlineData(0.5f, 0.5f, false)]
    [InlineData(0, 0.5f, false)]
    public void Seconds_follow_the_time_scale_and_real_seconds_do_not(float scale, float seconds, bool scaledIsOver)
    {
        Time.Scale = scale;
        var scaled = probe.StartRoutine(Steps(Wait.Seconds(seconds)));
        var real = probe.StartRoutine(Steps(Wait.RealSeconds(seconds)));
        // Just before the time is up both must still wait; 0.1 seconds later the real one must be
        // over. At scale 0.5 the scaled one has then counted only about 0.275 of its 0.5 seconds.
        host.Run(seconds - 0.05f);
        Assert.True(scaled.IsRunning && real.IsRunning);
        host.Run(0.1f);
        Assert.False(real.IsRunning);
        Assert.Equal(scaledIsOver, !scaled.IsRunning);
    }

    [Fact]
    public void Waiting_for_another_routine_loses_no_frame()
    {
        // Early has no waits and is over at once, so its waiter goes on in frame 0. The later
        // routine ends in frame 2, and the waiter follows in that same frame.
        var early = probe.StartRoutine(Steps());
        probe.StartRoutine(Waiter(early, () => probe.StartRoutine(Steps(null, null))));
        host.Run(0.1f);
        Assert.Equal(["end@0", "early over@0", "0@0", "1@1", "end@2", "late over@2"], steps);
    }

    [Fact]
    public void A_routine_waits_while_something_above_its_host_rests()
    {
        var above = new SceneObject("above");
        probe.SceneObject.SetParent(above);
        probe.StartRoutine(Steps(null, null));
        above.SetActive(false);
        // The brackets pass an array with one null in it; a bare null would be taken as the array
        // itself. The first step runs even though above rests.
        var late = probe.StartRoutine(Steps([null]));
        host.Step();
        Assert.Equal(["0@0", "0@0"], steps);

        above.SetActive(true);
        host.Step();
        host.Step();
        Assert.Equal(["0@0", "0@0", "1@2", "end@2", "end@3"], steps);
        Assert.False(late.IsRunning);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_routine_ends_when_its_host_is_switched_off(bool isHidden)
    {
        var tidied = 0;
        var above = new SceneObject("above");
        probe.SceneObject.SetParent(above);
        var first = probe.StartRoutine(Tidy(() => tidied++));
        // When hidden, the host is already inactive through above, so switching off the object
        // itself must be enough to end the routine. Its finally block has run by the time
        // SetActive returns.
        above.SetActive(!isHidden);
        probe.SceneObject.SetActive(false);
        Assert.Equal((false, 1), (first.IsRunning, tidied));
        above.SetActive(true);
        probe.SceneObject.SetActive(true);

        var second = probe.StartRoutine(Tidy(() => tidied++));
        probe.SceneObject.Destroy();
        host.Step();
        Assert.Equal((false, 2), (second.IsRunning, tidied));
    }

    [Fact]
    public void A_routine_that_puts_its_host_to_rest_in_its_first_step_ends()
    {
        var routine = probe.StartRoutine(Rest());
        // Switching the host on again must not revive the routine.
        probe.SceneObject.SetActive(true);
        host.Step();
        Assert.False(routine.IsRunning);
        Assert.Empty(steps);

        IEnumerator<Wait?> Rest()
        {
            probe.SceneObject.SetActive(false);
            yield return null;
            steps.Add("never");
        }
    }

    [Fact]
    public void Exceptions_in_steps_conditions_and_ends_spare_the_others()
    {
        using var log = new LogCatcher();
        probe.StartRoutine(Steps(Wait.Until(() => throw new InvalidOperationException("condition"))));
        probe.StartRoutine(Tidy(() => throw new InvalidOperationException("end")));
        probe.StartRoutine(Steps([null]));
        // Two steps and still two logged errors: a condition that has thrown is not asked again.
        host.Step();
        host.Step();
        Assert.Equal(2, log.Entries.Count(entry => entry.Kind == LogKind.Exception));
        Assert.Equal("end@1", steps[^1]);
    }

    private IEnumerator<Wait?> Steps(params Wait?[] waits)
    {
        for (var i = 0; i < waits.Length; i++)
        {
            steps.Add($"{i}@{Time.FrameCount}");
            yield return waits[i];
        }
        steps.Add($"end@{Time.FrameCount}");
    }

    private IEnumerator<Wait?> Waiter(Routine early, Func<Routine> late)
    {
        yield return early;
        steps.Add($"early over@{Time.FrameCount}");
        yield return late();
        steps.Add($"late over@{Time.FrameCount}");
    }

    private static IEnumerator<Wait?> Tidy(Action tidy)
    {
        try
        {
            yield return null;
        }
        finally
        {
            tidy();
        }
    }
}
