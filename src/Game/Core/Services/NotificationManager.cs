/*
 * Plans local notifications from two sources: configured delays counted from now, and the start
 * and end of live events measured against the server's time. ScheduleAllNotifications is the entry
 * and does nothing while the player has reminders off. Both paths end in Schedule, which replaces
 * whatever has the same number. The player's choice is kept in the database, where the constructor
 * sets it to on in the first run.
 */
using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>
/// Reminds the player of the camp while the game is away: some time after they left, and around live events. All of it is
/// planned anew at each pause. The player can switch it off.
/// </summary>
public sealed class NotificationManager
{
    // Retention notifications have the numbers below these.
    private const int EventStartsSoon = 15;
    private const int EventStarted = 16;
    private const int EventEndsSoon = 17;
    private const int EventEnded = 18;

    private static readonly TimeSpan BeforeStart = TimeSpan.FromHours(2);
    private static readonly TimeSpan BeforeEnd = TimeSpan.FromDays(1);

    private readonly PlayerContext playerContext;
    private readonly INotification notificationService = AppServices.NotificationService;

    public NotificationManager(PlayerContext playerContext)
    {
        this.playerContext = playerContext;
        // This flag only marks that the defaults were written once. Later runs return here, so a
        // player who has switched reminders off keeps them off.
        if (AppServices.DB.GetBool(Constants.DBKeys.NOTIFICATION_ENABLE, false))
            return;
        AppServices.DB.SetBool(Constants.DBKeys.NOTIFICATION_ENABLE, true);
        AppServices.DB.SetBool(Constants.DBKeys.NOTIFICATION_STATE, true);
    }

    /// <summary>
    /// A state that was never stored counts as disabled.
    /// </summary>
    public bool IsNotificationsDisabled() => !AppServices.DB.GetBool(Constants.DBKeys.NOTIFICATION_STATE, false);

    public void SetNotificationState(bool isEnabled)
    {
        // Clears in both directions. Switching on plans nothing by itself; that waits for the next
        // ScheduleAllNotifications.
        ClearNotifications();
        AppServices.DB.SetBool(Constants.DBKeys.NOTIFICATION_STATE, isEnabled, flush: true);
    }

    /// <summary>Switches reminders on when they are off, and off when they are on. Nothing uses it yet.</summary>
    public void ChangeNotificationState() => SetNotificationState(IsNotificationsDisabled());

    /// <summary>Takes back all that is shown and planned.</summary>
    public void ClearNotifications()
    {
        notificationService.ClearAll();
        notificationService.CancelAll();
    }

    public void ScheduleAllNotifications()
    {
        if (IsNotificationsDisabled())
            return;
        ScheduleRetentionNotifications();
        // Event times are compared with the server's time, so they are planned only while
        // connected. Retention delays need no clock.
        if (GameServices.TimeService.IsConnected)
            ScheduleEventNotifications();
    }

    private void ScheduleRetentionNotifications()
    {
        // Numbers follow the order of the records from 0, so 15 records fill 0 to 14, just below
        // the event numbers.
        var id = 0;
        foreach (var record in ConfigManager.GetConfigEntities(ConfigMatcher.LocalNotificationConfig))
        {
            var config = record.localNotificationConfig;
            // The delay needs four entries: days, hours, minutes and seconds. 1, 2, 30, 0 is 26.5
            // hours, or 95,400,000 milliseconds.
            Schedule(id++, config.title, config.text, new TimeSpan(config.delay[0], config.delay[1], config.delay[2], config.delay[3]));
        }
    }

    private void ScheduleEventNotifications()
    {
        foreach (var player in playerContext.GetGroup(PlayerMatcher.GameEvent).GetEntities())
        {
            var (start, end) = (Until(player.gameEvent.eventStartTime), Until(player.gameEvent.eventEndTime));
            // An event without configuration has no texts and is skipped; the others go on.
            if (ConfigManager.GetConfigEntity(player.gameEvent.eventId)?.eventConfig is not { } config)
                continue;
            // With a start in 5 hours this comes after 3 hours. With a start in 1 hour the delay
            // is -1 hour, and only the later ones are planned. The numbers stand for the kind of
            // reminder and not for the event, so a later event in the loop replaces an earlier
            // one's.
            ScheduleIfAhead(EventStartsSoon, config.beforeStartingNotificationTitle, config.beforeStartingNotificationText, start - BeforeStart);
            ScheduleIfAhead(EventStarted, config.startedNotificationTitle, config.startedNotificationText, start);
            ScheduleIfAhead(EventEndsSoon, config.beforeEndNotificationTitle, config.beforeEndNotificationText, end - BeforeEnd);
            ScheduleIfAhead(EventEnded, config.endedNotificationTitle, config.endedNotificationText, end);
        }

        static TimeSpan Until(int epochSeconds) => TimeSpan.FromSeconds(epochSeconds - GameServices.TimeService.ServerTime);
    }

    private void ScheduleIfAhead(int id, string? title, string? text, TimeSpan delay)
    {
        // A moment that has passed, or is exactly now, is left out.
        if (delay > TimeSpan.Zero)
            Schedule(id, title, text, delay);
    }

    private void Schedule(int id, string? title, string? text, TimeSpan delay)
    {
        // Removes the old entry first, so planning again does not leave two under one number.
        if (notificationService.HasNotificationWithId(id))
            notificationService.Remove(id);
        notificationService.Add(id, title ?? "", text ?? "", (long)delay.TotalMilliseconds);
        notificationService.Notify(id);
    }
}
