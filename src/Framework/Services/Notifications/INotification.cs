namespace Quorvel.Framework;

/// <summary>
/// Notifications that the system shows, even when the game is closed. One is first added, then planned with <see cref="Notify"/>;
/// removing it changes nothing of what is planned or shown, and cancelling keeps it for another time.
/// </summary>
public interface INotification : IService
{
    void SetDefaultOptions(NotificationOptions? options);

    NotificationOptions? GetDefaultOptions();

    /// <summary>Fails when the id is taken.</summary>
    void Add(int id, string title, string body, long delay, NotificationOptions? options = null);

    void Add(NotificationData data);

    bool HasNotificationWithId(int id);

    /// <summary>Plans it, counted from now.</summary>
    /// <param name="options">Null for its own, else the default ones.</param>
    void Notify(int id, NotificationOptions? options = null);

    void Remove(int id);

    void RemoveAll();

    void Cancel(int id);

    void CancelAll();

    /// <summary>Takes away what is shown.</summary>
    void ClearAll();
}
