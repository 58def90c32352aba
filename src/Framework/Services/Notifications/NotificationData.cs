namespace Quorvel.Framework;

/// <summary>A notification as its sender wrote it.</summary>
public sealed class NotificationData
{
    public int id { get; set; }

    public string title { get; init; } = "";

    public string body { get; init; } = "";

    /// <summary>Milliseconds from <see cref="INotification.Notify"/> until it is shown; 0 or less for at once.</summary>
    public long delay { get; init; }

    /// <summary>Null for the service's default options.</summary>
    public NotificationOptions? options { get; init; }

    public override string ToString() => $"NotificationData(id: {id}, title: {title}, body: {body}, delay: {delay}, options: {options})";
}
