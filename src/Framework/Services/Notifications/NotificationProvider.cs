namespace Quorvel.Framework;

/// <summary>The service for notifications. Without its settings it refuses every call with a warning.</summary>
public sealed class NotificationProvider : AbstractService, INotification, IPlayerDataKeeper
{
    private Notification notification = null!;

    public bool isReady { get; set; }

    public override void Awake()
    {
        logger = QVLogger.GetLogWriter("NotificationService");
        notification = new Notification();
    }

    public override void Start()
    {
        var context = Context.GetInstance();
        if (!context.HasContext(NotificationServiceConstants.CONTEXT_NAME))
        {
            logger.Critical($"Context does not have {NotificationServiceConstants.CONTEXT_NAME}. So we won't be able to use NotificationService.");
            return;
        }
        if (context.GetData(NotificationServiceConstants.CONTEXT_NAME, NotificationServiceConstants.DEFAULT_OPTIONS) is NotificationOptions options)
            notification.SetDefaultOptions(options);
        if (context.GetData(NotificationServiceConstants.CONTEXT_NAME, NotificationServiceConstants.NOTIFICATIONS) is { } notifications)
            Array.ForEach((NotificationData[])notifications, notification.Add);
        isReady = true;
    }

    public void SetDefaultOptions(NotificationOptions? options) => IfReady()?.SetDefaultOptions(options);

    public NotificationOptions? GetDefaultOptions() => IfReady()?.GetDefaultOptions();

    public void Add(int id, string title, string body, long delay, NotificationOptions? options = null) =>
        IfReady()?.Add(id, title, body, delay, options);

    public void Add(NotificationData data) => IfReady()?.Add(data);

    public bool HasNotificationWithId(int id) => IfReady()?.HasNotificationWithId(id) ?? false;

    public void Notify(int id, NotificationOptions? options = null) => IfReady()?.Notify(id, options);

    public void Remove(int id) => IfReady()?.Remove(id);

    public void RemoveAll() => IfReady()?.RemoveAll();

    public void Cancel(int id) => IfReady()?.Cancel(id);

    public void CancelAll() => IfReady()?.CancelAll();

    public void ClearAll() => IfReady()?.ClearAll();

    /// <summary>Who wants to be forgotten is not called back either.</summary>
    public void ForgetPlayer()
    {
        CancelAll();
        ClearAll();
        isReady = false;
    }

    private Notification? IfReady()
    {
        if (isReady)
            return notification;
        logger.Warning("NotificationService is not ready. Please check your configuration.");
        return null;
    }
}
