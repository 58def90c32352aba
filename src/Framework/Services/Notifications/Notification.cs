namespace Quorvel.Framework;

/// <summary>The notifications by their ids, and the way to the system. <see cref="NotificationProvider"/> is the service before it.</summary>
public sealed class Notification(NotificationOptions? options = null, INotificationAdapter? adapter = null) : INotification
{
    private readonly Dictionary<int, NotificationData> notificationDataDict = [];
    private readonly INotificationAdapter notificationAdapter = adapter ?? NotificationAdapterFactory.Create();
    private NotificationOptions? defaultOptions = options ?? new NotificationOptions();

    public void SetDefaultOptions(NotificationOptions? options) => defaultOptions = options;

    public NotificationOptions? GetDefaultOptions() => defaultOptions;

    public void Add(int id, string title, string body, long delay, NotificationOptions? options = null) =>
        Add(new NotificationData { id = id, title = title, body = body, delay = delay, options = options });

    public void Add(NotificationData data)
    {
        if (!notificationDataDict.TryAdd(data.id, data))
            throw new ArgumentException($"Notification Id is exists with given id: {data.id}");
    }

    public bool HasNotificationWithId(int id) => notificationDataDict.ContainsKey(id);

    public void Notify(int id, NotificationOptions? options = null)
    {
        if (!notificationDataDict.TryGetValue(id, out var data))
            throw new ArgumentException($"Notification Id is NOT added with given id: {id}");
        notificationAdapter.Notify(data, options ?? data.options ?? defaultOptions);
    }

    public void Remove(int id) => notificationDataDict.Remove(id);

    public void RemoveAll() => notificationDataDict.Clear();

    public void Cancel(int id) => notificationAdapter.Cancel(id);

    public void CancelAll() => notificationAdapter.CancelAll();

    public void ClearAll() => notificationAdapter.ClearAll();

    void IService.Awake() => throw new NotImplementedException();

    void IService.Start() => throw new NotImplementedException();

    void IService.Destroy() => throw new NotImplementedException();
}
