namespace Quorvel.Framework;

/// <summary>
/// Turns notifications into <see cref="Reminders"/>. The options were made for telephones; what no desktop has, such as
/// vibration, colours and groups, is left out.
/// </summary>
public sealed class AndroidNotificationAdapter : INotificationAdapter
{
    private static readonly LogWriter logger = QVLogger.GetLogWriter("NotificationService.Adapter.Android");

    public void Notify(NotificationData data, NotificationOptions? options)
    {
        var body = data.body;
        foreach (var (name, value) in options?.replacementParameters ?? new Dictionary<string, string>())
            body = body.Replace($"{{{name.ToLowerInvariant()}}}", value);
        logger.Debug($"Notifying notification with id: {data.id}");
        Reminders.Plan(new Reminder(data.id, data.title, body, Time.UtcNow + TimeSpan.FromMilliseconds(Math.Max(data.delay, 0)))
        {
            Icon = (options?.largeIcon ?? options?.smallIcon) is { } icon ? Path.Combine(App.ContentPath, "Art", "ui", icon + ".svg") : null,
            Every = options is { isRepeating: true } && PeriodOf(options.interval) is { Ticks: > 0 } period ? period : null,
            IsResident = options is { autoCancel: false },
        });
    }

    public void Cancel(int id)
    {
        logger.Debug($"Cancelling notification with id: {id}");
        Reminders.Cancel(id);
    }

    public void CancelAll()
    {
        logger.Debug("Cancelling all notifications.");
        Reminders.CancelAll();
    }

    public void ClearAll()
    {
        logger.Debug("Clearing all notifications.");
        Reminders.Clear();
    }

    private static TimeSpan PeriodOf(NotificationInterval interval) => interval switch
    {
        NotificationInterval.MINUTE => TimeSpan.FromMinutes(1),
        NotificationInterval.HOUR => TimeSpan.FromHours(1),
        NotificationInterval.DAY => TimeSpan.FromDays(1),
        NotificationInterval.MONTH => TimeSpan.FromDays(30),
        NotificationInterval.YEAR => TimeSpan.FromDays(365),
        _ => TimeSpan.Zero,
    };
}
