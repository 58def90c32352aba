namespace Quorvel.Framework.Analytics;

/// <summary>In <see cref="DEBUG"/> the client tells what it does.</summary>
public enum Mode
{
    DEBUG,
    PROD,
}

/// <summary>Which collector takes the events.</summary>
public enum Environment
{
    Sandbox,
    Production,
}

/// <summary>What the client knows of the application, its user and this device.</summary>
public sealed class QVAConfig
{
    public const string SDK_VERSION = "2.0.1";
    public const string ANALYTICS_EVENT_PAYLOAD_KEY__EVENT_CREATE_IS_CLIENT_ONLINE = "o";
    public const string ANALYTICS_EVENT_PAYLOAD_KEY__EVENT_CREATE_TIMESTAMP = "t";
    public const string ANALYTICS_EVENT_PAYLOAD_VALUE__CLIENT_ONLINE = "1";
    public const string ANALYTICS_EVENT_PAYLOAD_VALUE__CLIENT_OFFLINE = "0";

    private string isSDKOnline = ANALYTICS_EVENT_PAYLOAD_VALUE__CLIENT_ONLINE;

    public QVAConfig(bool setEnvAutomatically = false)
    {
        if (setEnvAutomatically)
            SetEnvironmentAutomatically();
    }

    public static string ANALYTICS_URL_PROD => AddressOf("collector");

    public static string ANALYTICS_URL_SANDBOX => AddressOf("collector/sandbox");

    public Mode Mode { get; set; } = Mode.DEBUG;

    public string? UserUniqueId { get; set; }

    /// <summary>The advertising id.</summary>
    public string? IDFA { get; set; }

    public string? ApplicationId { get; set; }

    public string? ApplicationVersion { get; set; }

    public string Device { get; set; } = App.Device.Model;

    public string OS { get; set; } = App.Device.OperatingSystem;

    /// <summary>How far the local time is ahead of UTC: "03:00:00".</summary>
    public string Timezone { get; set; } = $"{TimeZoneInfo.Local.GetUtcOffset(TimeUtils.GetCurrentDate())}";

    public Environment Env { get; set; } = Environment.Production;

    public BufferType bufferType { get; set; } = BufferType.SYNC;

    /// <summary>Fields that every new event gets; each is asked for its value then.</summary>
    public OrderedDictionary<string, Func<string?>> PayloadAdditions { get; } = [];

    /// <summary>"1" when the last event could be sent, else "0".</summary>
    public string IsSDKOnline => isSDKOnline;

    public string SDKVersion => SDK_VERSION;

    public string AnalyticsEndpoint => Env == Environment.Sandbox ? ANALYTICS_URL_SANDBOX : ANALYTICS_URL_PROD;

    public string AttributionEndPoint => AnalyticsEndpoint + "/id-mapping";

    public void SetEnvironmentAutomatically() => Env = Environment.Production;

    public QVAConfig SetApplicationId(string applicationId) => With(() => ApplicationId = applicationId);

    public QVAConfig SetMode(Mode mode) => With(() => Mode = mode);

    public QVAConfig SetUserId(string userId) => With(() => UserUniqueId = userId);

    public QVAConfig SetIDFA(string idfa) => With(() => IDFA = idfa);

    public QVAConfig SetApplicationVersion(string version) => With(() => ApplicationVersion = version);

    public QVAConfig SetEnvironment(Environment environment) => With(() => Env = environment);

    public QVAConfig SetBuffertype(BufferType type) => With(() => bufferType = type);

    /// <summary>A key that is there already is an error, and its first owner keeps it.</summary>
    public QVAConfig AddToPayload(string key, Func<string?> valueMethod) => With(() => PayloadAdditions.Add(key, valueMethod));

    public void SetSDKOnline() => isSDKOnline = ANALYTICS_EVENT_PAYLOAD_VALUE__CLIENT_ONLINE;

    public void SetSDKOffline() => isSDKOnline = ANALYTICS_EVENT_PAYLOAD_VALUE__CLIENT_OFFLINE;

    private static string AddressOf(string collector) => Backend.Current.AddressOf(collector) + "/";

    private QVAConfig With(Action change)
    {
        change();
        return this;
    }
}
