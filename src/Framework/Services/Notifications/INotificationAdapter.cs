namespace Quorvel.Framework;

/// <summary>Hands notifications to the system.</summary>
public interface INotificationAdapter
{
    void Notify(NotificationData data, NotificationOptions? options);

    void Cancel(int id);

    void CancelAll();

    void ClearAll();
}

public static class NotificationAdapterFactory
{
    public static INotificationAdapter Create() => new AndroidNotificationAdapter();
}
