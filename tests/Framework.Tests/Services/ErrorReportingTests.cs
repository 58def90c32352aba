using Hollowmarch.Engine;
using Newtonsoft.Json.Linq;
using Quorvel.Framework;
using Xunit;

namespace Hollowmarch.Framework.Tests;

public sealed class ErrorReportingTests : IDisposable
{
    private readonly HeadlessHost host = new();
    private readonly string reports = Path.Combine(App.PersistentDataPath, LocalCrashReporter.FolderName);
    private readonly LocalCrashReporter reporter;

    public ErrorReportingTests() => ErrorReporting.CrashReporter = reporter = new LocalCrashReporter(reports);

    public void Dispose()
    {
        host.Dispose();
        QVApp.Reset();
    }

    [Fact]
    public void A_report_says_what_happened_where_and_what_came_before()
    {
        ErrorReporting.RecordLog("before", new Dictionary<string, string> { ["a"] = "1" });
        ErrorReporting.RecordException("Id not found", "gold", new Dictionary<string, string> { ["b"] = "2" });

        var report = Assert.Single(Reports());
        Assert.Equal("Id not found -- gold", (string?)report["message"]);
        Assert.Contains(nameof(A_report_says_what_happened_where_and_what_came_before), ((string)report["stackTrace"]!).Split('\n')[0]);
        Assert.Equal(("1", "2"), ((string?)report["keys"]!["a"], (string?)report["keys"]!["b"]));
        Assert.Equal(["before"], report["log"]!.Values<string>());
    }

    [Fact]
    public void Only_the_first_unhandled_error_is_told_in_full()
    {
        ServiceLocator.Instance.LoadServices(new()
        {
            [typeof(IUserService)] = new LoneUser(),
            [typeof(IFirebaseService)] = new FirebaseService(reporter),
        });
        ErrorReporting.Initialize();
        host.Step();

        for (var i = 0; i < 3; i++)
            Log.Exception(new InvalidOperationException("broken"));
        host.Step();
        ErrorReporting.RecordException("Later", "fault");

        var kept = Reports();
        Assert.Equal(2, kept.Count);
        Assert.StartsWith("First exception in session -- Log: broken", (string?)kept[0]["message"]);
        Assert.Equal("3", (string?)kept[1]["keys"]!["numberOfExceptions"]);
        Assert.Equal("player", (string?)kept[1]["userId"]);
        Assert.Equal("Game initialized", (string?)kept[1]["log"]![0]);
    }

    [Fact]
    public void Old_reports_make_room_also_those_of_earlier_runs()
    {
        for (var i = 0; i < 30; i++)
            reporter.RecordException(new Exception($"{i}"));
        var next = new LocalCrashReporter(reports);
        for (var i = 30; i < 60; i++)
            next.RecordException(new Exception($"{i}"));

        Assert.Equal(Enumerable.Range(10, 50), Reports().Select(static report => (int)report["message"]!));

        next.DeleteReports();
        next.RecordException(new Exception("60"));
        Assert.False(Directory.Exists(reports));
    }

    private List<JObject> Reports() =>
        Directory.GetFiles(reports).Order(StringComparer.Ordinal).Select(static path => JObject.Parse(File.ReadAllText(path))).ToList();

    private sealed class LoneUser : AbstractService, IUserService
    {
        public string GetUserID() => "player";

        public string GetIDFA() => "";

        public bool IsFirstInstall() => false;

        public string GetDeviceID() => "";
    }
}
