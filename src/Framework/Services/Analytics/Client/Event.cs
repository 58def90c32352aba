namespace Quorvel.Framework.Analytics;

public enum EventType
{
    INSTALL,
    LOGIN,
    EVENT,
    REVENUE,
    SERVER_REVENUE,
}

/// <summary>One record as the collector reads it. The names and their order belong to its format.</summary>
public sealed class Event
{
    /// <summary>Seconds since 1970.</summary>
    public long t;

    /// <summary>The user.</summary>
    public string? u;

    /// <summary>The application.</summary>
    public string? a;

    /// <summary>The letter of its kind.</summary>
    public string? e;

    /// <summary>The session.</summary>
    public OrderedDictionary<string, string?>? s;

    /// <summary>Details of its kind.</summary>
    public OrderedDictionary<string, string?>? d;

    /// <summary>What the caller tells, with the fields that all events have in common.</summary>
    public OrderedDictionary<string, string?>? p;
}

public static class EventFactory
{
    private static readonly LogWriter logger = QVLogger.GetLogWriter(typeof(EventFactory));

    /// <param name="payload">Becomes part of the event and gets the common fields; it must not hold "o" or "t" itself.</param>
    public static Event CreateEvent(
        Session session, EventType type, OrderedDictionary<string, string?>? payload, string? eventName, int amount, QVAConfig config)
    {
        var made = new Event
        {
            t = Util.GetTime(),
            u = config.UserUniqueId,
            a = config.ApplicationId,
            e = type switch
            {
                EventType.INSTALL => "i",
                EventType.LOGIN => "l",
                EventType.EVENT => "c",
                EventType.REVENUE => "r",
                EventType.SERVER_REVENUE => "s",
                _ => throw new ArgumentException("Event type not implemented."),
            },
            s = new() { ["i"] = $"{session.GetIndex()}", ["st"] = $"{session.GetSessionTime()}" },
            d = Details(type, eventName, amount, config),
            p = payload,
        };
        if (payload != null)
            AddCommonFields(payload, made.t, config);
        return made;
    }

    private static OrderedDictionary<string, string?> Details(EventType type, string? eventName, int amount, QVAConfig config) => type switch
    {
        EventType.INSTALL => new()
        {
            ["idfa_gaid"] = config.IDFA,
            ["device"] = config.Device,
            ["os"] = config.OS,
            ["app_version"] = config.ApplicationVersion,
            ["tz"] = config.Timezone,
        },
        EventType.LOGIN => new() { ["app_version"] = config.ApplicationVersion, ["sdk_version"] = QVAConfig.SDK_VERSION },
        EventType.EVENT => new() { ["ev"] = eventName, ["app_version"] = config.ApplicationVersion },
        _ => new() { ["amount"] = $"{amount}", ["app_version"] = config.ApplicationVersion },
    };

    private static void AddCommonFields(OrderedDictionary<string, string?> payload, long time, QVAConfig config)
    {
        foreach (var (key, value) in config.PayloadAdditions)
        {
            if (payload.ContainsKey(key))
                logger.Warning($"Key collusion on key: {key} . Ignoring payload addition, continue with parameter provided.");
            else
                payload.Add(key, value());
        }
        payload.Add(QVAConfig.ANALYTICS_EVENT_PAYLOAD_KEY__EVENT_CREATE_IS_CLIENT_ONLINE, config.IsSDKOnline);
        payload.Add(QVAConfig.ANALYTICS_EVENT_PAYLOAD_KEY__EVENT_CREATE_TIMESTAMP, $"{time}");
    }
}

/// <summary>Corrects events that were made before their buffer knew better. The answers say whether there was something to correct.</summary>
public static class EventUtils
{
    public static bool AddEventCreateClientTimestampToPayload(Event? made) =>
        Replace(made, QVAConfig.ANALYTICS_EVENT_PAYLOAD_KEY__EVENT_CREATE_TIMESTAMP, $"{made?.t}");

    public static bool AddOnlineStatusToPayload(Event? made, string isSDKOnline) =>
        Replace(made, QVAConfig.ANALYTICS_EVENT_PAYLOAD_KEY__EVENT_CREATE_IS_CLIENT_ONLINE, isSDKOnline);

    private static bool Replace(Event? made, string key, string value)
    {
        if (made?.p is not { } payload || payload.TryGetValue(key, out var old) && old == value)
            return false;
        payload[key] = value;
        return true;
    }
}

/// <summary>The client's clock, and some geometry that came with it.</summary>
public static class Util
{
    /// <summary>Whole seconds since 1970.</summary>
    public static long GetTime() => TimeUtils.GetTime();

    public static long GetTimestampFromDateTime(DateTime dateTime) => TimeUtils.ToEpochSeconds(dateTime.ToUniversalTime());

    /// <summary>The middle of a cell; rows go down from the top.</summary>
    public static Vector3 GetPositionForGridIndex(int x, int y, float left, float top, float cubesize, float spacing) =>
        new(left + (cubesize + spacing) * x + cubesize / 2, top - (cubesize + spacing) * y - cubesize / 2, 0);

    public static int GetMinForRange(int range, float center) => (int)MathF.Ceiling(center - (range - 1) / 2f);

    public static int GetMaxForRange(int range, float center) => (int)MathF.Ceiling(center + (range - 1) / 2f);

    /// <summary>Turns the lower four bytes round.</summary>
    public static uint SwapEndianness(ulong x) => System.Buffers.Binary.BinaryPrimitives.ReverseEndianness((uint)x);
}
