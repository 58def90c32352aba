using Hollowmarch.Engine;
using Quorvel.Framework;
using Xunit;

namespace Hollowmarch.Framework.Tests;

public sealed class TimeServiceTests : IDisposable
{
    private readonly HeadlessHost host = new();
    /// <summary>
    /// Initializers run in the order they are written, and this one needs the host above it for
    /// App.PersistentDataPath.
    /// </summary>
    private readonly Backend backend = new(new BackendSettings(), new StandInBackend(App.PersistentDataPath));
    private readonly TimeService time;
    private readonly List<string> events = [];

    public TimeServiceTests()
    {
        time = new TimeService(backend);
        // The event comes with false when a question starts and with true when it is answered, so
        // "asking" counts the questions.
        time.OnServerTimeKnown += known => events.Add(known ? "known" : "asking");
        time.OnServerTimeFetched += (_, _) => events.Add("fetched");
        time.OnServerTimeFetchFailed += (_, _) => events.Add("failed");
    }

    public void Dispose() => host.Dispose();

    [Fact]
    public void Two_callers_share_one_question_and_the_difference_outlives_failures()
    {
        backend.StandIn.Get<StandInTime>().Offset = 3600;
        // Before the first answer the device's own clock stands in for the server's.
        Assert.Equal(TimeUtils.GetEpochTimestamp(), time.ServerTime);

        time.FetchServerTime();
        time.FetchServerTime();
        host.Run(1);
        // One "asking" for two calls: the second call joins the question that is under way.
        Assert.Equal(["asking", "known", "fetched"], events);

        backend.StandIn.Get<StandInTime>().Fault = StandInFault.Refuses;
        time.FetchServerTime();
        // A question under way does not yet count as a lost connection; only its failure does.
        Assert.True(time.IsConnected);
        host.Run(1);

        Assert.False(time.IsConnected);
        // The difference of 3600 seconds from the first answer stays in use after the failure.
        Assert.Equal(TimeUtils.GetEpochTimestamp() + 3600, time.ServerTime);
    }

    /// <summary>Timers are floats, which round a day by hundredths of a second.</summary>
    [Theory]
    [InlineData(60, 1)]
    [InlineData(60, 2)]
    [InlineData(144, 1)]
    [InlineData(500, 1)]
    public void A_day_long_timer_agrees_with_the_clock(int framesPerSecond, float scale)
    {
        time.InternalTimeScale = scale;
        var timer = 86400f;
        var seconds = 0;
        for (var frame = 0; frame < 100 * framesPerSecond; frame++)
        {
            // The frames add up to 100 seconds. Near 86400 a float moves in steps of 1/128 second,
            // about 0.0078; at 500 frames a frame is 0.002, less than half a step, so simply
            // subtracting it would leave the timer where it was.
            host.Step(1f / framesPerSecond);
            if (time.CountDown(ref timer))
                seconds++;
        }
        Assert.Equal(86400 - 100 * scale, timer, 0.05f);
        // CountDown returns true about once for each second of scaled time: some 200 times at a
        // scale of 2, with the timer at 86200.
        Assert.Equal(100 * scale, seconds, 1f);
    }

    [Theory]
    [InlineData(StandInFault.Refuses, 0)]
    [InlineData(StandInFault.Babbles, 0)]
    [InlineData(StandInFault.Unreachable, 0)]
    [InlineData(StandInFault.Hangs, 15)]
    public void A_server_out_of_order_is_asked_again_half_a_minute_later(StandInFault fault, float patience)
    {
        backend.StandIn.Get<StandInTime>().Fault = fault;
        time.FetchServerTime();
        // A server that hangs fails only when the 15 seconds of patience are over; the other
        // faults show at once.
        host.Run(patience + 0.1f);
        Assert.Equal(["asking", "failed"], events);

        backend.StandIn.Get<StandInTime>().Fault = StandInFault.None;
        // At most 29.6 seconds after the failure nothing may have happened yet. The further second
        // passes the thirty.
        host.Run(29.5f);
        Assert.Equal(["asking", "failed"], events);
        host.Run(1);

        Assert.Equal(["asking", "failed", "asking", "known", "fetched"], events);
    }

    [Fact]
    public void Asking_during_the_wait_replaces_the_retry_also_from_a_listener()
    {
        backend.StandIn.Get<StandInTime>().Fault = StandInFault.Refuses;
        EventHandler? askAgain = null;
        askAgain = (_, _) =>
        {
            // Takes itself off the event first, so it asks again only once.
            time.OnServerTimeFetchFailed -= askAgain;
            backend.StandIn.Get<StandInTime>().Fault = StandInFault.None;
            time.FetchServerTime();
        };
        time.OnServerTimeFetchFailed += askAgain;

        time.FetchServerTime();
        // Sixty seconds leave room for the retry after thirty. As the list has no third "asking",
        // the new question has replaced it.
        host.Run(60);

        Assert.Equal(["asking", "failed", "asking", "known", "fetched"], events);
    }

    /// <summary>What the server has said, or that nobody could reach it, is no news when the window comes back.</summary>
    [Theory]
    [InlineData(StandInFault.None)]
    [InlineData(StandInFault.Unreachable)]
    public void An_answer_that_has_waited_for_a_minimised_game_tells_no_time(StandInFault fault)
    {
        backend.StandIn.Get<StandInTime>().Fault = fault;
        time.FetchServerTime();
        // The question is still open when the game pauses. Its answer would be an hour old on
        // return, so it is dropped without a "failed" and the service asks anew.
        host.Pause(true);
        host.PassTime(TimeSpan.FromHours(1));
        backend.StandIn.Get<StandInTime>().Fault = StandInFault.None;
        host.Pause(false);
        host.Run(1);

        Assert.Equal(TimeUtils.GetEpochTimestamp(), time.ServerTime);
        Assert.Equal(["asking", "asking", "known", "fetched"], events);
    }

    [Fact]
    public void A_computer_whose_clock_has_stopped_years_ago_knows_the_time_too()
    {
        // The server adds the offset to the device's time, so it answers 1,000,000,000. A
        // difference of any such size is accepted.
        backend.StandIn.Get<StandInTime>().Offset = 1_000_000_000 - TimeUtils.GetEpochTimestamp();
        time.FetchServerTime();
        host.Step();

        Assert.Equal(["asking", "known", "fetched"], events);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(long.MaxValue / 2)]
    public void A_time_that_is_none_is_not_believed(long answered)
    {
        // Makes the server answer exactly this number. Zero and a number far too large count as
        // failures, and the device's clock remains in use.
        backend.StandIn.Get<StandInTime>().Offset = answered - TimeUtils.GetEpochTimestamp();
        time.FetchServerTime();
        host.Step();

        Assert.Equal(["asking", "failed"], events);
        Assert.Equal(TimeUtils.GetEpochTimestamp(), time.ServerTime);
    }
}
