/*
 * Checks how OFACIntegrationService turns the answers of a StandInRisk server into "enabled" or
 * "blocked", and how long it keeps them. The constructor starts the framework and loads the
 * service with a clock that only the tests move; Ask then puts one question and steps the host
 * until the answer is there.
 */
using Quorvel.Framework;
using Xunit;

namespace Hollowmarch.Framework.Tests;

public sealed class SanctionsTests : IDisposable
{
    private readonly FrameworkHost framework = new();
    private readonly Clock clock = new();
    private readonly IOFACIntegrationService service;

    public SanctionsTests()
    {
        FrameworkHost.Start();
        ServiceLocator.Instance.LoadServices(new()
        {
            [typeof(IRododurididSDKService)] = new RododurididSDKService(),
            [typeof(IOFACIntegrationService)] = new OFACIntegrationService(clock),
        });
        service = ServiceLocator.Instance.GetService<IOFACIntegrationService>();
        framework.Host.Run(6);
        // Moves past the ten minutes, so that nothing learned while loading can answer a test's
        // first question.
        clock.Now += 601;
    }

    public void Dispose() => framework.Dispose();

    private static StandInRisk Server => Backend.Current.StandIn.Get<StandInRisk>();

    [Fact]
    public void An_answer_is_good_for_ten_minutes_and_a_failure_for_none()
    {
        Server.RejectedAddresses.Add("203.0.113.7");
        Assert.Equal("blocked", Ask());
        Server.RejectedAddresses.Clear();
        // After exactly 600 seconds the old answer still holds, although the server has changed
        // its mind; one second more and the server is asked again.
        clock.Now += 600;
        Assert.Equal("blocked", Ask());
        clock.Now += 1;
        Server.Fault = StandInFault.Refuses;
        Assert.Equal("enabled", Ask());
        Server.Fault = StandInFault.None;
        Server.RejectedAddresses.Add("203.0.113.7");
        // The clock has not moved since the failure, so a kept "enabled" would show here.
        Assert.Equal("blocked", Ask());
    }

    [Theory]
    [InlineData("", "enabled")]
    [InlineData("screen", "enabled")]
    [InlineData("reject", "blocked")]
    [InlineData("maybe", "enabled")]
    public void Nobody_is_refused_for_want_of_an_answer(string action, string status)
    {
        Server.Action = action;
        Assert.Equal(status, Ask());
    }

    /// <summary>
    /// A kept answer may come within the call, and then no frame is stepped. The limit of 1000
    /// frames turns a missing answer into a failure of Single instead of an endless loop.
    /// </summary>
    private string Ask()
    {
        List<string> answers = [];
        service.CheckStatusForClient(answers.Add, static () => { });
        for (var i = 0; answers.Count == 0 && i < 1000; i++)
            framework.Host.Step();
        return Assert.Single(answers);
    }

    private sealed class Clock : IQVTime
    {
        public float Now { get; set; } = 10;

        public float GetRealtimeSinceStartup() => Now;

        public float GetTimeSinceLevelLoad() => Now;
    }
}
