using Newtonsoft.Json.Linq;
using Quorvel.Framework;
using Xunit;

namespace Hollowmarch.Framework.Tests;

public sealed class ABTestServiceTests : IDisposable
{
    private static readonly TimeSpan HalfADay = TimeSpan.FromHours(12);

    private readonly TemporaryFolder folder = new();
    private readonly List<string> told = [];
    /// <summary>
    /// Replaced by Again, while the folder stays the same for the whole test.
    /// </summary>
    private FrameworkHost framework;

    public ABTestServiceTests() => framework = new FrameworkHost(folder.Path);

    public void Dispose()
    {
        // The framework goes first, as it works in the folder that is removed next.
        framework.Dispose();
        folder.Dispose();
    }

    /// <summary>
    /// Looked up at each use, because a restart brings new services and a kept reference would be
    /// to the old one.
    /// </summary>
    private static IABTestService Service => ServiceLocator.Instance.GetService<IABTestService>();

    private static StandInAbTests Server => Backend.Current.StandIn.Get<StandInAbTests>();

    /// <summary>What the server gives, what the game does with it, and how it tells the server.</summary>
    [Theory]
    [InlineData(null, EnumTestImplPolicy.STRICT, "904 INVALID_JSON", null)]
    [InlineData("""{"testKey":"t/1","testSlug":"other","variantData":{}}""", EnumTestImplPolicy.STRICT, "906 NO_CLIENT_TEST_INSTANCE_IMPL", "NO_CLIENT_TEST_INSTANCE_IMPL")]
    [InlineData("""{"testKey":"t/1"}""", EnumTestImplPolicy.WEAK, "905 INVALID_VARIANT", "INVALID_VARIANT")]
    [InlineData("""{"testKey":"t/1","testSlug":"other","variantData":{}}""", EnumTestImplPolicy.WEAK, "in t/1", "ACCEPTED")]
    [InlineData("""{"testKey":"t/1","testSlug":"mock_test_impl_key","variantData":{}}""", EnumTestImplPolicy.STRICT, "in t/1", "ACCEPTED")]
    [InlineData("""{"testKey":"t/1","variantData":{},"testInstanceStatus":"ACCEPTED"}""", EnumTestImplPolicy.WEAK, "in t/1", null)]
    public void A_player_is_taken_only_into_a_test_that_the_game_can_play(string? test, EnumTestImplPolicy policy, string expected, string? answered)
    {
        // STRICT wants a test whose slug the game implements, WEAK takes others too, but neither
        // does without variant data. The server is told of a decision once: a test already marked
        // ACCEPTED is entered without another answer, and with no test there is nothing to answer.
        Start(test, policy);
        Assert.Equal([expected, "completed"], told);
        Assert.Equal(answered, Server.Answered);
        Assert.Equal(expected.StartsWith("in"), Service.IsInABTest());
        Assert.Equal((false, true), (Service.IsABTestLoading(), Service.IsABTestLoaded()));
    }

    [Theory]
    [InlineData(StandInFault.Refuses)]
    [InlineData(StandInFault.Babbles)]
    [InlineData(StandInFault.Hangs)]
    public void A_server_in_trouble_is_asked_again_after_half_a_day(StandInFault fault)
    {
        Server.Fault = fault;
        Start();
        Assert.StartsWith("10000 ", told[0]);

        // Two minutes short of the wait the service must not ask, so only the end of the boot flow
        // is told. The next call adds the missing two minutes, and the answer is then that of a
        // working server without a test.
        Again(HalfADay - TimeSpan.FromMinutes(2));
        Assert.Equal(["completed"], told);
        Again(TimeSpan.FromMinutes(2));
        Assert.Equal(["904 INVALID_JSON", "completed"], told);
    }

    [Fact]
    public void A_test_lasts_until_the_server_ends_it()
    {
        Start("""{"testKey":"t1","variantData":{},"testStatus":"PUBLISHED"}""", EnumTestImplPolicy.WEAK);
        // The player is already in the test, so a restart tells neither a new entry nor an exit.
        Again();
        Assert.Equal(["completed"], told);
        Assert.Equal("t1", Service.GetRegisteredTest()!.TestKey);

        // The status changes after the new host is made but before the service asks, so this start
        // is the one that hears of the end.
        Again(before: static () => Server.Test!.TestStatus = "USERS_RELEASED");
        Assert.Equal(["out of t1", "completed"], told);
        Assert.False(Service.IsInABTest());
        var history = JArray.Parse(ServiceLocator.Instance.GetService<IPersistencyService>().GetString("rori/abservice/abtest_history", "")!);
        Assert.Equal("t1", (string?)Assert.Single(history)["TestKey"]);
    }

    [Fact]
    public void A_test_that_the_game_has_left_never_comes_back()
    {
        Start("""{"testKey":"t1","variantData":{}}""", EnumTestImplPolicy.WEAK);
        // With the server refusing, the exit cannot be reported and the game has to remember it by
        // itself.
        Server.Fault = StandInFault.Refuses;
        Assert.True(Service.ForceToExitCurrentTest());
        framework.Host.Run(1);
        Assert.False(Service.IsInABTest());

        // The server still offers t1. The service turns it down from its own memory and now gets
        // the rejection through.
        Again(HalfADay, static () => Server.Fault = StandInFault.None);
        Assert.Equal(["906 CLIENT_FORCED_TO_REJECT", "completed"], told);
        Assert.Equal("CLIENT_FORCED_TO_REJECT", Server.Answered);
    }

    [Fact]
    public void Settings_of_a_wrong_type_are_named()
    {
        // Start adds its own settings to the same context afterwards and leaves these two as they
        // are. The complaint lists them in the service's order, not in the order they were put.
        ContextBuilder.Create().BeginContext("ctx/abservice").PutData("forcedisable", "yes").PutData("registertestcalltimelimit", 5);
        Start();
        Assert.Contains(framework.Lines, static line => line.Contains("[ctx/abservice]: Invalid:registertestcalltimelimit,Invalid:forcedisable,"));
    }

    private void Again(TimeSpan after = default, Action? before = null)
    {
        // Read before the host is closed, since the new one has its own clock. That clock is then
        // moved by the difference: with 12:00 before, twelve hours away and a new clock at 09:00,
        // it passes fifteen hours.
        var now = Hollowmarch.Engine.Time.UtcNow;
        framework.Dispose();
        framework = new FrameworkHost(folder.Path);
        framework.Host.PassTime(now + after - Hollowmarch.Engine.Time.UtcNow);
        before?.Invoke();
        Start(policy: EnumTestImplPolicy.WEAK);
    }

    private void Start(string? test = null, EnumTestImplPolicy policy = EnumTestImplPolicy.STRICT)
    {
        // Without a test given, whatever the server holds is left alone; the restarts rely on
        // this.
        if (test != null)
            Server.Test = QVJson.Deserialize<ABTestInstanceData>(test);
        told.Clear();
        // The settings must be in place before Init, which starts the service that reads them.
        ContextBuilder.Create().BeginContext("ctx/abservice")
            .PutData("testimplementationpolicy", policy)
            .PutData("testimplementations", new ITestImpl[] { new MockTestImpl() });
        QVApp.Init(new QVAppConfig
        {
            QVAppID = "hollowmarcha",
            OnABTestRegisterSuccessCallback = instance => told.Add($"in {instance.TestKey}"),
            OnABTestRegisterFailCallback = (code, message) => told.Add($"{code} {message}"),
            OnABTestExitTestCallback = (key, _) => told.Add($"out of {key}"),
            OnABTestBootFlowCompletedCallback = () => told.Add("completed"),
        });
        // Has to be long enough for a hanging server to be given up, as that case expects its
        // failure to be told when this returns.
        framework.Host.Run(17);
    }
}
