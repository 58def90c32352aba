using System.Globalization;

namespace Quorvel.Framework;

/// <summary>An error that carries the stack of the place that reported it.</summary>
public sealed class CustomException(string message, string stackTrace) : Exception(message)
{
    public override string StackTrace => stackTrace;

    public override string ToString() => $"{nameof(CustomException)}: {Message}";
}

/// <summary>
/// Records faults that the game can live with. The caller always goes on with its own fallback: nothing here throws or
/// changes the game. Main thread only.
/// </summary>
public static class ErrorReporting
{
    /// <summary>Lines of the stack that belong to the reporter itself.</summary>
    private static readonly string[] IgnoreStackTrace = ["ErrorReporting."];

    private static readonly LogWriter logger = QVLogger.GetLogWriter("ErrorReporting");
    private static ICrashReporter? crashReporter;
    private static int numberOfExceptions;

    public static ICrashReporter CrashReporter
    {
        get => crashReporter ??= new LocalCrashReporter(Path.Combine(App.PersistentDataPath, LocalCrashReporter.FolderName));
        internal set => crashReporter = value;
    }

    /// <summary>How much the crash reporter tells of itself.</summary>
    [TerminalProperty("firebase_log_level")]
    public static LogLevel FirebaseLogLevel
    {
        get => CrashReporter.LogLevel;
        set => CrashReporter.LogLevel = value;
    }

    [TerminalCommandAutoComplete("firebase_log_level")]
    public static IEnumerable<string> FirebaseLogLevelAutoComplete(string text) => Enum.GetNames<LogLevel>();

    /// <summary>Begins to count unhandled errors and names the player in reports, as soon as the crash reporter works.</summary>
    public static void Initialize()
    {
        if (!ServiceLocator.Instance.HasService<IFirebaseService>())
            return;
        var firebase = ServiceLocator.Instance.GetService<IFirebaseService>();
        if (firebase.FirebaseApp != null)
            SetUp();
        else
            firebase.AddListener(FirebaseEventType.Initialized, static (_, _) => SetUp());
    }

    /// <summary>Records a fault with its title and what it was about.</summary>
    public static void RecordException(string messageName, string message, IReadOnlyDictionary<string, string>? keys = null)
    {
        var error = new CustomException($"{messageName} -- {message}", GetStackTrace());
        logger.Fatal($"{error}\nStackTrace:\n{error.StackTrace}\nKeys:\n{Text(keys)}");
        SetKeys(keys);
        CrashReporter.RecordException(error);
    }

    public static void RecordException(Exception exception, IReadOnlyDictionary<string, string>? keys = null)
    {
        logger.Fatal($"{exception}\nKeys:\n{Text(keys)}");
        SetKeys(keys);
        CrashReporter.RecordException(exception);
    }

    /// <summary>Leaves a line that later reports show.</summary>
    public static void RecordLog(string message, IReadOnlyDictionary<string, string>? keys = null)
    {
        logger.Info($"{message}\nKeys:\n{Text(keys)}");
        SetKeys(keys);
        CrashReporter.Log(message);
    }

    /// <summary>The stack from the reporter's caller on.</summary>
    public static string GetStackTrace()
    {
        var lines = Environment.StackTrace.ReplaceLineEndings("\n").Split('\n').Skip(2).ToArray();
        var start = Array.FindIndex(lines, static line => !IgnoreStackTrace.Any(line.Contains));
        return string.Join('\n', lines.Skip(start));
    }

    internal static void Reset()
    {
        Log.Written -= OnLogWritten;
        crashReporter = null;
        numberOfExceptions = 0;
    }

    private static void SetUp()
    {
        CrashReporter.SetUserId(ServiceLocator.Instance.GetService<IUserService>().GetUserID());
        CrashReporter.SetCustomKey("init_timestamp", Text(TimeUtils.GetTime()));
        RecordLog("Game initialized");
        Log.Written += OnLogWritten;
    }

    private static void OnLogWritten(LogEntry entry)
    {
        if (entry.Kind == LogKind.Exception)
            MainThread.Post(() => CountException(entry));
    }

    /// <summary>The first unhandled error tells the story; those that follow it are mostly its consequences.</summary>
    private static void CountException(LogEntry entry)
    {
        numberOfExceptions++;
        CrashReporter.SetCustomKey("numberOfExceptions", Text(numberOfExceptions));
        if (numberOfExceptions > 1)
            return;
        var stack = entry.Exception?.StackTrace;
        RecordLog($"First exception in session.\nLog: {entry.Text}\nStacktrace: {stack}");
        RecordException("First exception in session", $"Log: {entry.Text} | Stacktrace: {stack}");
    }

    private static void SetKeys(IReadOnlyDictionary<string, string>? keys)
    {
        CrashReporter.SetCustomKey("last_timestamp", Text(TimeUtils.GetTime()));
        foreach (var (key, value) in keys ?? new Dictionary<string, string>())
            CrashReporter.SetCustomKey(key, value);
    }

    private static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);

    private static string Text(IReadOnlyDictionary<string, string>? keys) =>
        keys == null ? "" : string.Concat(keys.Select(static entry => $"\n{entry.Key}={entry.Value}"));
}
