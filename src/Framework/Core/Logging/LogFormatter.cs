using System.Globalization;

namespace Quorvel.Framework;

/// <summary>How lines are written; all writers share one.</summary>
public sealed class Configuration
{
    /// <summary>Whether a line carries its time.</summary>
    public bool timestamp = true;

    public string timestampFormat = "[{0:yyyy-MM-dd HH:mm:ss}]";

    /// <summary>The master switch.</summary>
    public bool enabled = true;

    /// <summary>Leaves the category out of the line, for outputs that show it themselves.</summary>
    public bool formatCategoryManually;
}

/// <summary>One log record.</summary>
public sealed record LogFormatter(
    Configuration configuration, DateTime timestamp, LogLevel logLevel, Category category, string message, string? color)
{
    public bool isEnabled => configuration.enabled && category.IsEnabled(logLevel);

    /// <param name="isBare">Without time and colour, for an output that has its own.</param>
    public string BuildMessage(bool isBare = false)
    {
        var level = logLevel == LogLevel.Custom ? LogLevel.Debug : logLevel;
        var body = $"[{level}] {(configuration.formatCategoryManually ? "" : $"[{category}] ")}{message}";
        if (!isBare && configuration.timestamp)
            body = string.Format(CultureInfo.InvariantCulture, configuration.timestampFormat, timestamp) + " " + body;
        return isBare || string.IsNullOrEmpty(color) ? $"[QV] {body}" : $"<color={color}>[QV] {body}</color>";
    }
}
