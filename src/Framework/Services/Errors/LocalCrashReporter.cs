using System.Globalization;
using Newtonsoft.Json;

namespace Quorvel.Framework;

/// <summary>Keeps the newest reports as files in the player's data folder; they never leave the computer.</summary>
/// <param name="folder">Made with the first report; only the player can read it.</param>
public sealed class LocalCrashReporter(string folder) : ICrashReporter
{
    public const string FolderName = "CrashReports";

    private const int KeptReports = 50;
    private const int KeptLines = 100;

    private readonly LogWriter logger = QVLogger.GetLogWriter<LocalCrashReporter>();
    private readonly OrderedDictionary<string, string> keys = [];
    private readonly Queue<string> lines = new();
    private Queue<string>? reports;
    private string userId = "";
    private bool isOver;

    public LogLevel LogLevel { get; set; } = LogLevel.Info;

    public void CheckDependencies(Action<CrashReporterStatus> answer)
    {
        try
        {
            Reports();
            answer(CrashReporterStatus.Available);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            answer(CrashReporterStatus.Unavailable);
        }
    }

    public void SetUserId(string userId) => this.userId = userId;

    public void SetCustomKey(string key, string value) => keys[key] = value;

    public void Log(string message)
    {
        lines.Enqueue(message);
        if (lines.Count > KeptLines)
            lines.Dequeue();
    }

    public void RecordException(Exception exception)
    {
        if (isOver)
            return;
        try
        {
            var kept = Reports();
            var time = DateTime.UtcNow;
            // Ten million parts of a second keep reports apart, and their names in order.
            var path = Path.Combine(folder, string.Create(CultureInfo.InvariantCulture, $"{time:yyyyMMdd-HHmmss-fffffff}.json"));
            File.WriteAllText(path, JsonConvert.SerializeObject(new
            {
                time,
                version = App.Version,
                userId,
                type = exception.GetType().Name,
                errorCode = (exception as QVException)?.ErrorCode,
                message = exception.Message,
                stackTrace = exception.StackTrace,
                keys,
                log = lines,
                packages = QVPDRepository.Instance.GetPackageVersionMap(),
            }, Formatting.Indented));
            kept.Enqueue(path);
            while (kept.Count > KeptReports)
                File.Delete(kept.Dequeue());
            if (LogLevel <= LogLevel.Info)
                logger.Info("Report kept: " + path);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            logger.Warning("A report could not be kept: " + failure.Message);
        }
    }

    public void DeleteReports()
    {
        isOver = true;
        keys.Clear();
        lines.Clear();
        userId = "";
        reports = null;
        if (Directory.Exists(folder))
            Directory.Delete(folder, recursive: true);
    }

    /// <summary>The reports on disk, the oldest first.</summary>
    private Queue<string> Reports()
    {
        if (reports != null)
            return reports;
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(folder);
        else
            Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        return reports = new Queue<string>(Directory.GetFiles(folder, "*.json").Order(StringComparer.Ordinal));
    }
}
