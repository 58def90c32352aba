using Hollowmarch.Engine;

namespace Quorvel.Framework;

/// <summary>Sends the enabled records to the engine's log, which stamps the time itself and knows no colours.</summary>
public sealed class PlatformNativeLoggerPlugin : IPlugin
{
    public void Write(LogFormatter record)
    {
        if (!record.isEnabled)
            return;
        var line = "[QV] " + record.BuildBody();
        if (record.logLevel is LogLevel.Critical or LogLevel.Fatal)
            Log.Error(line);
        else if (record.logLevel == LogLevel.Warning)
            Log.Warning(line);
        else
            Log.Info(line);
    }
}
