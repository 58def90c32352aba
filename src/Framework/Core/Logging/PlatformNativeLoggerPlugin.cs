namespace Quorvel.Framework;

/// <summary>Sends the enabled records to the log of the platform that the program runs on.</summary>
public sealed class PlatformNativeLoggerPlugin : IPlugin
{
    private readonly IPlugin platformBackend = PlatformNativeLoggerFactory.Create();

    public void Write(LogFormatter record)
    {
        if (record.isEnabled)
            platformBackend.Write(record);
    }
}

public static class PlatformNativeLoggerFactory
{
    public static IPlugin Create() => new PlatformNativeLoggerDesktop();
}

/// <summary>Writes to the engine's log, which stamps the time itself and knows no colours.</summary>
public sealed class PlatformNativeLoggerDesktop : IPlugin
{
    public void Write(LogFormatter record)
    {
        var line = record.BuildMessage(isBare: true);
        if (record.logLevel is LogLevel.Critical or LogLevel.Fatal)
            Log.Error(line);
        else if (record.logLevel == LogLevel.Warning)
            Log.Warning(line);
        else
            Log.Info(line);
    }
}

/// <summary>Keeps the enabled records, for tests that ask what was logged. Nothing uses it yet.</summary>
public sealed class TestPlugin : IPlugin
{
    private readonly List<LogFormatter> stack = [];

    public void Write(LogFormatter record)
    {
        if (record.isEnabled)
            stack.Add(record);
    }

    /// <summary>The newest record, which stays; nothing when there is none.</summary>
    public LogFormatter? Pop() => stack.LastOrDefault();

    public void Clear() => stack.Clear();
}
