namespace Quorvel.Pinegrove;

/// <summary>The game's local notifications. It keeps the player's switches; there is nothing yet that could show any.</summary>
public sealed class NotificationManager
{
    public NotificationManager()
    {
        if (AppServices.DB.GetBool(Constants.DBKeys.NOTIFICATION_ENABLE, false))
            return;
        AppServices.DB.SetBool(Constants.DBKeys.NOTIFICATION_ENABLE, true);
        AppServices.DB.SetBool(Constants.DBKeys.NOTIFICATION_STATE, true);
    }

    public bool IsNotificationsDisabled() => !AppServices.DB.GetBool(Constants.DBKeys.NOTIFICATION_STATE, false);

    public void SetNotificationState(bool isOn)
    {
        ClearNotifications();
        AppServices.DB.SetBool(Constants.DBKeys.NOTIFICATION_STATE, isOn, flush: true);
    }

    /// <summary>Takes back all that is shown and planned.</summary>
    public void ClearNotifications() { }

    public void ScheduleAllNotifications() { }
}
