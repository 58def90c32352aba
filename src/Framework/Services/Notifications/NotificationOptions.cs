namespace Quorvel.Framework;

public static class NotificationServiceConstants
{
    public const string CONTEXT_NAME = "NotificationContext";
    public const string NOTIFICATIONS = "Notifications";
    public const string DEFAULT_OPTIONS = "NotificationOptions";
}

public enum NotificationInterval
{
    MINUTE,
    HOUR,
    DAY,
    MONTH,
    YEAR,
}

/// <summary>How a notification looks and behaves. A text that is null is not set.</summary>
public sealed record NotificationOptions
{
    public string? smallIcon { get; init; }

    public string? largeIcon { get; init; }

    /// <summary>The notification disappears when the player follows it.</summary>
    public bool autoCancel { get; init; } = true;

    public string? sound { get; init; }

    public string? ticker { get; init; }

    public long[]? vibratePattern { get; init; }

    public bool isRepeating { get; init; }

    public NotificationInterval interval { get; init; }

    /// <summary>Shown on the notification; 0 for none.</summary>
    public int number { get; init; }

    /// <summary>A notification that is shown again stays silent.</summary>
    public bool alertOnce { get; init; }

    public string? color { get; init; }

    public string? group { get; init; }

    public string? sortKey { get; init; }

    /// <summary>Replaced in the text before it is shown.</summary>
    public IReadOnlyDictionary<string, string>? replacementParameters { get; init; }

    /// <summary>What the system starts when the player follows the notification.</summary>
    public string? activityClass { get; init; }

    public override string ToString() =>
        $"NotificationOptions(smallIcon: {smallIcon}, largeIcon: {largeIcon}, autoCancel: {autoCancel}, sound: {sound}, ticker: {ticker}, "
        + $"vibratePattern: {string.Join(", ", vibratePattern ?? [])}, isRepeating: {isRepeating}, interval: {interval}, number: {number}, "
        + $"alertOnce: {alertOnce}, color: {color}, group: {group}, sortKey: {sortKey})";
}
