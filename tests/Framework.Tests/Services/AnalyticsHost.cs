using Hollowmarch.Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quorvel.Framework;
using Quorvel.Framework.Analytics;

namespace Hollowmarch.Framework.Tests;

/// <summary>The framework with analytics that work, and what the collector has written down.</summary>
internal sealed class AnalyticsHost : IDisposable
{
    private readonly string folder;
    private FrameworkHost framework;

    public AnalyticsHost(string folder, BufferType buffer = BufferType.ASYNC_THREAD_OPTIMIZED, QVEnvironment environment = QVEnvironment.PRODUCTION)
    {
        this.folder = folder;
        framework = Start(buffer, environment);
    }

    public HeadlessHost Host => framework.Host;

    public IEnumerable<string> Lines => framework.Lines;

    public static IAnalyticsService Service => ServiceLocator.Instance.GetService<IAnalyticsService>();

    public static StandInCollector Collector => Backend.Current.StandIn.Get<StandInCollector>();

    /// <summary>What has arrived, oldest first.</summary>
    public static IReadOnlyList<JObject> Arrived(string folder)
    {
        var file = Path.Combine(folder, StandInCollector.FileName);
        return File.Exists(file) ? [.. File.ReadAllLines(file).Select(Read).OfType<JObject>()] : [];

        // A game that was killed in the middle of a line tells it again.
        static JObject? Read(string line)
        {
            try
            {
                return QVJson.Parse(line);
            }
            catch (JsonException)
            {
                return null;
            }
        }
    }

    public IReadOnlyList<JObject> Arrived() => Arrived(folder);

    /// <summary>The names of the custom events, and the letters of the others.</summary>
    public IEnumerable<string> Kinds() => Arrived().Select(static told => (string?)told["d"]!["ev"] ?? (string)told["e"]!);

    public void RunUntilAllIsSent() => Host.Await(static () => !QVA.HasPendingEvents());

    /// <summary>Closes the program as a player does and starts it again.</summary>
    public void Restart(TimeSpan away)
    {
        var now = Time.UtcNow + away;
        Host.Quit();
        framework.Dispose();
        framework = Start(BufferType.ASYNC_THREAD_OPTIMIZED, QVEnvironment.PRODUCTION, now);
    }

    public void Dispose() => framework.Dispose();

    private FrameworkHost Start(BufferType buffer, QVEnvironment environment, DateTime? now = null)
    {
        var started = new FrameworkHost(folder);
        if (now is { } time)
            started.Host.PassTime(time - Time.UtcNow);
        ContextBuilder.Create().BeginContext("AnalyticsService")
            .PutData("ApplicationId", "hollowmarcha")
            .PutData("AdjustAppToken", "abcdefghijkl")
            .PutData("AdjustRevenueEventToken", "abcdef")
            .PutData("BufferType", buffer)
            .PutData("Environment", environment);
        FrameworkHost.Start();
        return started;
    }
}
