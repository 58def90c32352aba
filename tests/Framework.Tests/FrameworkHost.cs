using Hollowmarch.Engine;
using Quorvel.Framework;

namespace Hollowmarch.Framework.Tests;

/// <summary>A program without a window, ready for the framework; afterwards everything static is as before.</summary>
public sealed class FrameworkHost : IDisposable
{
    private readonly System.Collections.Concurrent.ConcurrentQueue<LogEntry> log = []; // any thread may log

    public FrameworkHost(string? dataPath = null)
    {
        Log.Written += log.Enqueue;
        Host = new HeadlessHost(options: new AppOptions("framework") { DataPath = dataPath });
        ContextBuilder.Create().BeginContext("AnalyticsService");
    }

    public HeadlessHost Host { get; }

    public IEnumerable<string> Lines => log.Select(static entry => entry.Text);

    public static void Start() => QVApp.Init(new QVAppConfig
    {
        QVAppID = "hollowmarcha",
        OnABTestRegisterSuccessCallback = static _ => { },
        OnABTestRegisterFailCallback = static (_, _) => { },
        OnABTestExitTestCallback = static (_, _) => { },
        OnABTestBootFlowCompletedCallback = static () => { },
    });

    public void Dispose()
    {
        Host.Dispose();
        QVApp.Reset();
        Log.Written -= log.Enqueue;
    }
}
