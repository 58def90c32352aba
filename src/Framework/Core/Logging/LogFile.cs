using System.Globalization;

namespace Quorvel.Framework;

/// <summary>
/// Where the log goes: a <see cref="RollingFile"/> in the data folder. Whoever plays from a console sees errors alone.
/// </summary>
public sealed class LogFile : IDisposable
{
    private readonly Lock gate = new();
    private readonly RollingFile file;

    private LogFile(string folder, long limit) => file = new RollingFile(System.IO.Path.Combine(folder, "log.txt"), limit);

    /// <summary>The log of the running program, if it keeps one.</summary>
    public static LogFile? Current { get; private set; }

    public string Path => file.Path;

    /// <summary>Begins to keep the log of this program.</summary>
    /// <param name="limit">Bytes that a file may hold.</param>
    public static LogFile Open(string folder, long limit = 1 << 20)
    {
        Current = new LogFile(folder, limit);
        Log.Written += Current.Write;
        return Current;
    }

    /// <summary>Ends the log and deletes it. May be called again after a failure.</summary>
    public void Delete()
    {
        Log.Written -= Write;
        lock (gate)
            file.Clear();
        Current = null;
    }

    public void Dispose()
    {
        Log.Written -= Write;
        Current = null;
        lock (gate)
            file.Dispose();
    }

    private void Write(LogEntry entry)
    {
        // Each category tells of its switches when it is made. That would be half of the log that players send.
        if (entry.Text.StartsWith("[Category]", StringComparison.Ordinal))
            return;
        var time = DateTime.Now.ToString("yyyy-MM-dd HH:mm:ss.fff", CultureInfo.InvariantCulture);
        var line = $"{time} {entry.Kind,-9} {entry.Text}" + (entry.Exception == null ? "" : $"\n{entry.Exception}");
        lock (gate)
        {
            if (entry.Kind >= LogKind.Error)
                Log.WriteToConsole(line);
            try
            {
                file.WriteLine(line);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                // A log that cannot be written must not disturb the program.
                file.Dispose();
            }
        }
    }
}
