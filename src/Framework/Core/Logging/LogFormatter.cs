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

    public string BuildMessage()
    {
        var time = configuration.timestamp
            ? string.Format(CultureInfo.InvariantCulture, configuration.timestampFormat, timestamp) + " "
            : "";
        var line = $"[QV] {time}{BuildBody()}";
        return string.IsNullOrEmpty(color) ? line : $"<color={color}>{line}</color>";
    }

    /// <summary>The line without time and colour.</summary>
    internal string BuildBody()
    {
        var level = logLevel == LogLevel.Custom ? LogLevel.Debug : logLevel;
        return $"[{level}] {(configuration.formatCategoryManually ? "" : $"[{category}] ")}{message}";
    }
}
