using Hollowmarch.Engine;
using Newtonsoft.Json.Linq;
using Quorvel.Framework;
using Quorvel.Framework.Analytics;
using Xunit;
using SdkEnvironment = Quorvel.Framework.Analytics.Environment;

namespace Hollowmarch.Framework.Tests;

public sealed class AnalyticsTests : IDisposable
{
    /// <summary>
    /// An absence far below the 300 seconds that begin a new session.
    /// </summary>
    private static readonly TimeSpan Moment = TimeSpan.FromSeconds(1);

    private readonly TemporaryFolder folder = new();

    public void Dispose() => folder.Dispose();

    /// <summary>
    /// Run for each kind of buffer, as the choice of buffer must not show in what arrives.
    /// </summary>
    [Theory]
    [InlineData(BufferType.SYNC)]
    [InlineData(BufferType.ASYNC)]
    [InlineData(BufferType.ASYNC_THREAD_OPTIMIZED)]
    public void An_event_arrives_with_all_its_fields_in_order(BufferType buffer)
    {
        using var analytics = new AnalyticsHost(folder.Path, buffer);
        var asked = 0;
        // Values of the common payload are fetched when an event is tracked; level is "1" because
        // it was asked for once. Where the event has a parameter of the same name, as with step,
        // the event's own value wins.
        QVA.config!.AddToPayload("level", () => $"{++asked}").AddToPayload("step", static () => "common");
        // Json.NET normally reads "$type" as type information, so it must be shown to pass as an
        // ordinary field. The null has to be kept, and the number becomes text.
        var parameters = new Dictionary<string, object?> { ["$type"] = "oak", ["step"] = "own", ["none"] = null, ["sum"] = 1.5 };
        AnalyticsHost.Service.TrackEvent("merge", parameters);
        // Changed after the call, yet "own" is expected: the parameters are taken down at the
        // moment of tracking.
        parameters["step"] = "later";
        AnalyticsHost.Service.TrackRevenue(499, null);
        analytics.RunUntilAllIsSent();

        // The attribution goes past the buffer, at its own time.
        var arrived = analytics.Arrived().Where(static told => (string?)told["d"]!["ev"] != "id_mapping").ToArray();
        // The start itself sends the first two; the custom event and the revenue follow in the
        // order of the calls.
        Assert.Equal(["i", "l", "c", "r"], arrived.Select(static told => (string)told["e"]!));
        Assert.All(arrived, static told => Assert.Equal(["t", "u", "a", "e", "s", "d", "p"], told.Properties().Select(static field => field.Name)));
        // Only the names are compared, because the values depend on the machine.
        Assert.Equal("""{"idfa_gaid","device","os","app_version","tz"}""", Names(arrived[0]["d"]!));
        Assert.Equal("""{"app_version":"1.0.0","sdk_version":"2.0.1"}""", Json(arrived[1]["d"]!));
        Assert.Equal(JTokenType.Null, arrived[0]["p"]!.Type);
        Assert.Equal("""{"i":"1","st":"0"}""", Json(arrived[2]["s"]!));
        Assert.Equal("""{"ev":"merge","app_version":"1.0.0"}""", Json(arrived[2]["d"]!));
        // The number is put in by interpolation and so follows the current culture, and the time
        // inside the payload must repeat the one outside.
        Assert.Equal($$"""{"$type":"oak","step":"own","none":null,"sum":"{{1.5}}","level":"1","o":"1","t":"{{arrived[2]["t"]}}"}""", Json(arrived[2]["p"]!));
        Assert.Equal("""{"amount":"499","app_version":"1.0.0"}""", Json(arrived[3]["d"]!));
        // The payload gets a "t" of its own, so a parameter of that name is refused rather than
        // overwritten.
        Assert.Throws<ArgumentException>(static () => AnalyticsHost.Service.TrackEvent("merge", new Dictionary<string, object?> { ["t"] = "1" }));

        static string Json(JToken token) => token.ToString(Newtonsoft.Json.Formatting.None);
        static string Names(JToken token) => $"{{{string.Join(',', ((JObject)token).Properties().Select(static field => $"\"{field.Name}\""))}}}";
    }

    /// <summary>
    /// The two rows sit on either side of the limit: 299 seconds away continue session 1, and 300
    /// begin session 2. Both starts send a login.
    /// </summary>
    [Theory]
    [InlineData(299, "1")]
    [InlineData(300, "2")]
    public void Each_start_is_a_login_and_a_long_absence_begins_a_session(int seconds, string session)
    {
        using var analytics = new AnalyticsHost(folder.Path);
        analytics.RunUntilAllIsSent();
        var before = analytics.Arrived().Count;

        analytics.Restart(TimeSpan.FromSeconds(seconds));
        analytics.RunUntilAllIsSent();

        // Custom events are dropped because the id_mapping may arrive among them.
        Assert.Equal([("l", session)], analytics.Arrived().Skip(before)
            .Where(static told => (string)told["e"]! != "c").Select(static told => ((string)told["e"]!, (string)told["s"]!["i"]!)));
    }

    [Theory]
    [InlineData(60, "1", "")]
    [InlineData(600, "2", "l")]
    public void Only_a_long_pause_is_followed_by_another_login(int seconds, string session, string login)
    {
        using var analytics = new AnalyticsHost(folder.Path);
        analytics.RunUntilAllIsSent();
        var before = analytics.Arrived().Count;

        analytics.Host.Pause(true);
        // Tracked while the game is paused. It must not be lost and must arrive ahead of anything
        // sent after the return.
        AnalyticsHost.Service.TrackEvent("late", null);
        analytics.Host.PassTime(TimeSpan.FromSeconds(seconds));
        analytics.Host.Pause(false);
        AnalyticsHost.Service.TrackEvent("back", null);
        analytics.RunUntilAllIsSent();

        // After a long pause the login comes before the first new event, so that the event falls
        // into the session the login opened.
        Assert.Equal(login == "" ? ["late", "back"] : ["late", "l", "back"], analytics.Kinds().Skip(before).Where(static kind => kind != "id_mapping"));
        Assert.Equal(session, (string)analytics.Arrived()[^1]["s"]!["i"]!);
    }

    /// <summary>The collector fails; the game is closed and opened; the collector is well again.</summary>
    [Theory]
    [InlineData(StandInFault.Refuses, "500")]
    [InlineData(StandInFault.Babbles, "200")]
    [InlineData(StandInFault.Hangs, "0")]
    [InlineData(StandInFault.Unreachable, "0")]
    public void Whatever_the_collector_does_every_event_arrives_once_and_in_order(StandInFault fault, string code)
    {
        using var analytics = new AnalyticsHost(folder.Path);
        // Lets the two events of the first start through while the collector is well. The Skip(2)
        // at the end counts on them being there.
        analytics.RunUntilAllIsSent();
        AnalyticsHost.Collector.Fault = fault;
        foreach (var name in (string[])["a", "b", "c"])
            AnalyticsHost.Service.TrackEvent(name, null);
        // Long frames, as a collector that hangs is given up after half a minute of the game's time.
        analytics.Host.Await(() =>
            analytics.Lines.Any(line => line.Contains("There was an error sending event") && line.EndsWith($" Code: {code}")), step: 0.1f);
        // Tracked once a sending has failed, so it has to queue behind the three that are still
        // waiting.
        AnalyticsHost.Service.TrackEvent("d", null);

        // The game closes with four events unsent, so they can only come back from the disk.
        analytics.Restart(Moment);
        AnalyticsHost.Collector.Fault = StandInFault.None;
        AnalyticsHost.Service.TrackEvent("e", null);
        analytics.RunUntilAllIsSent();

        // The stored events go out before the login of the new start, and a batch that was tried
        // again does not appear twice.
        Assert.Equal(["a", "b", "c", "d", "l", "e"], analytics.Kinds().Where(static kind => kind != "id_mapping").Skip(2));
        Assert.Equal("0", (string)analytics.Arrived().First(static told => (string?)told["d"]!["ev"] == "a")["p"]!["o"]!);
    }

    [Fact]
    public void An_unreadable_line_costs_its_own_event_only()
    {
        using var analytics = new AnalyticsHost(folder.Path);
        analytics.RunUntilAllIsSent();
        AnalyticsHost.Collector.Fault = StandInFault.Unreachable;
        foreach (var name in (string[])["a", "b", "c"])
            AnalyticsHost.Service.TrackEvent(name, null);
        // Closing the game leaves the unsent events in the buffer file, one to a line.
        analytics.Host.Quit();
        var file = Path.Combine(folder.Path, "quorvel_analytics_buffer");
        var lines = File.ReadAllLines(file);
        Assert.Equal(3, lines.Length);
        // A delivered event carries this name, so its absence shows that the line is not stored as
        // plain text.
        Assert.DoesNotContain("app_version", lines[0]);
        // The middle line stands for event b. Restart quits the closed host once more, and that
        // must not write the old lines back.
        File.WriteAllLines(file, [lines[0], "rubbish", lines[2]]);

        analytics.Restart(Moment);
        AnalyticsHost.Collector.Fault = StandInFault.None;
        AnalyticsHost.Service.TrackEvent("d", null);
        analytics.RunUntilAllIsSent();

        Assert.Equal(["a", "c", "l", "d"], analytics.Kinds().Where(static kind => kind != "id_mapping").Skip(2));
    }

    /// <summary>
    /// Tried with a buffer that works in step with the game and with a threaded one, where work may
    /// still be under way when the files are deleted.
    /// </summary>
    [Theory]
    [InlineData(BufferType.SYNC)]
    [InlineData(BufferType.ASYNC_THREAD_OPTIMIZED)]
    public void After_the_players_data_is_deleted_nothing_is_recorded_and_no_file_returns(BufferType buffer)
    {
        using var analytics = new AnalyticsHost(folder.Path, buffer);
        AnalyticsHost.Collector.Fault = StandInFault.Unreachable;
        AnalyticsHost.Service.TrackEvent("a", null);
        analytics.Host.Run(1);
        AnalyticsHost.Collector.Fault = StandInFault.None;
        // The collector is well again, so this event may be in the middle of its sending when the
        // deletion comes.
        AnalyticsHost.Service.TrackEvent("on its way", null);

        Assert.True(DeviceData.Delete());
        // The service can still be called after the deletion, but the event must go nowhere.
        // Running on and quitting then give the buffer the chance to write a file, which the check
        // below would find.
        AnalyticsHost.Service.TrackEvent("b", null);
        analytics.Host.Run(1);
        analytics.Host.Quit();

        Assert.DoesNotContain(Directory.GetFiles(folder.Path), static file => Path.GetFileName(file) is var name
            && (name.StartsWith("quorvel_analytics") || name.StartsWith("backend-")));
    }

    /// <summary>
    /// Each row names the endings under which data and signature are found at the next start. An
    /// ending of .tmp is a file whose final renaming did not happen, and it still counts. A null
    /// signature means that both names are right but the content was changed.
    /// </summary>
    [Theory]
    [InlineData("", ".signature", true)]
    [InlineData("", ".signature.tmp", true)]
    [InlineData(".tmp", ".signature.tmp", true)]
    [InlineData("", null, false)]
    public void An_interrupted_writing_of_the_store_loses_nothing_and_a_changed_store_is_empty(string data, string? signature, bool isKept)
    {
        using var host = new HeadlessHost(options: new AppOptions("files") { DataPath = folder.Path });
        new DictionaryFile("store").SetLong("n", 5, flush: true);
        var path = Path.Combine(folder.Path, "store");
        // Both files are moved aside first, so that afterwards they exist under the names of the
        // row and no others.
        File.Move(path, path + "x");
        File.Move(path + ".signature", path + "y");
        File.Move(path + "x", path + data);
        File.Move(path + "y", path + (signature ?? ".signature"));
        // Puts the signature's text in place of the data, which then no longer matches its
        // signature.
        if (signature == null)
            File.WriteAllLines(path, File.ReadAllLines(path + ".signature"));

        // A new instance has to read from the disk. The fallback 0 shows that the changed store
        // was taken as empty.
        Assert.Equal(isKept ? 5 : 0, new DictionaryFile("store").GetLong("n", 0));
        // This test makes its host without a FrameworkHost, and the backend is shared, so it is
        // reset by hand.
        Backend.Reset();
    }

    [Theory]
    [InlineData("ApplicationId", null, "The context does not contain mandatory property 'ApplicationId'. Analytics Service will not be initialized.")]
    [InlineData("ApplicationId", 5, "The context does not contain a valid ApplicationId. It should be type of String.")]
    [InlineData("AdjustAppToken", null, "'Adjust' AnalyticsAdapter is not ready. Please check the Config.")]
    public void A_missing_setting_is_named_and_events_are_refused_without_an_error(string key, object? value, string message)
    {
        using var framework = new FrameworkHost(folder.Path);
        // The row's key comes last and overwrites the valid default. The loop then leaves out null
        // values, so null stands for a missing setting: with AdjustAppToken null, only
        // ApplicationId "a" is put.
        var settings = new Dictionary<string, object?> { ["ApplicationId"] = "a", ["AdjustAppToken"] = "b", [key] = value };
        foreach (var (name, setting) in settings.Where(static setting => setting.Value != null))
            Context.GetInstance().PutData("AnalyticsService", name, setting);
        FrameworkHost.Start();
        // Must return without throwing; the refusal shows only in the log.
        AnalyticsHost.Service.TrackEvent("merge", null);

        Assert.Contains(framework.Lines, line => line.EndsWith(message));
        Assert.Contains(framework.Lines, static line => line.Contains("You cannot use this service, because it is not ready."));
    }

    [Fact]
    public void The_collector_hears_once_under_which_id_the_attribution_service_knows_the_player()
    {
        using var analytics = new AnalyticsHost(folder.Path, environment: QVEnvironment.TEST);
        // The pending events do not include the mapping, so waiting for them alone could end too
        // early. The short run gives it time.
        analytics.Host.Run(0.1f);
        analytics.RunUntilAllIsSent();
        // Restart goes on in PRODUCTION although the first start was in TEST, and still no second
        // mapping may be sent.
        analytics.Restart(Moment);
        analytics.Host.Run(0.1f);
        analytics.RunUntilAllIsSent();

        var mapping = Assert.Single(analytics.Arrived(), static told => (string?)told["d"]!["ev"] == "id_mapping")["p"]!;
        Assert.Matches("^[0-9a-f]{32}$", (string)mapping["adid"]!);
        Assert.Equal("android", (string)mapping["platform"]!);
    }

    [Theory]
    [InlineData("EUR", "EUR")]
    [InlineData(null, "USD")]
    public void Revenues_are_told_in_whole_money(string? given, string currency)
    {
        using var analytics = new AnalyticsHost(folder.Path);
        var parameters = new Dictionary<string, object?>();
        if (given != null)
            parameters["isoCurrencyCode"] = given;
        // The amount is given in hundredths, so 499 becomes 4.99. Without an isoCurrencyCode the
        // currency is USD.
        Assert.Equal(new AttributionEvent("abcdef", 4.99, currency), AnalyticsHost.Service.CreateServerRevenueEvent("Adjust", 499, parameters));
        Assert.Equal("s", Assert.IsType<Event>(AnalyticsHost.Service.CreateServerRevenueEvent("QuorvelAnalytics", 499, parameters)).e);
        // An adapter name that is not known gives null, not an exception.
        Assert.Null(AnalyticsHost.Service.CreateServerRevenueEvent("nobody", 499, parameters));
    }

    [Fact]
    public void Real_collectors_are_named_in_the_players_settings()
    {
        // Written before the host is made, so that the settings are there when the backend is
        // first asked for its addresses.
        File.WriteAllText(Path.Combine(folder.Path, "backend.json"), """{"hosts":{"collector":"https://events.example.com"}}""");
        using var host = new HeadlessHost(options: new AppOptions("files") { DataPath = folder.Path });
        var config = new QVAConfig();
        Assert.Equal("https://events.example.com/", config.AnalyticsEndpoint);
        Assert.Equal("https://events.example.com//id-mapping", config.AttributionEndPoint);
        Assert.EndsWith("/sandbox/", config.SetEnvironment(SdkEnvironment.Sandbox).AnalyticsEndpoint);
        Backend.Reset();
    }

    [Fact]
    public void Cells_and_bytes_are_where_they_should_be()
    {
        Assert.Equal(new Vector3(17, 33, 0), Util.GetPositionForGridIndex(1, 0, 0, 38, 10, 2));
        Assert.Equal((4, 6, 5, 6), (Util.GetMinForRange(3, 5), Util.GetMaxForRange(3, 5), Util.GetMinForRange(2, 5), Util.GetMaxForRange(2, 5)));
        // The value is wider than 32 bits: the leading 9 is dropped, and the bytes 12 34 56 78
        // come back as 78 56 34 12.
        Assert.Equal(0x78563412u, Util.SwapEndianness(0x9_12345678));
    }
}
