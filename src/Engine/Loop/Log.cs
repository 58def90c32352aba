namespace Hollowmarch.Engine;

public enum LogKind { Info, Warning, Error, Exception }

public readonly record struct LogEntry(LogKind Kind, string Text, Exception? Exception = null);

/// <summary>The engine's log. Without listeners it writes to the console; any thread may write.</summary>
public static class Log
{
    /// <summary>Called at once, on the thread that writes.</summary>
    public static event Action<LogEntry>? Written;

    public static void Info(string text) => Write(new LogEntry(LogKind.Info, text));

    public static void Warning(string text) => Write(new LogEntry(LogKind.Warning, text));

    public static void Error(string text) => Write(new LogEntry(LogKind.Error, text));

    /// <param name="place">What was running: an object's path, a system's name.</param>
    public static void Exception(Exception exception, string place = "") =>
        Write(new LogEntry(LogKind.Exception, place == "" ? exception.Message : $"{place}: {exception.Message}", exception));

    private static void Write(LogEntry entry)
    {
        if (Written is { } listeners)
            listeners(entry);
        else
            WriteToConsole(entry.Exception == null ? $"[{entry.Kind}] {entry.Text}" : $"[{entry.Kind}] {entry.Text}\n{entry.Exception}");
    }

    /// <summary>A line for whoever has started the program. It is lost where it leads to a full disk, or to a terminal that is gone.</summary>
    public static void WriteToConsole(string line)
    {
        try
        {
            Console.Error.WriteLine(line);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // Whoever writes it is mending something, and must not fail by this.
        }
    }
}
