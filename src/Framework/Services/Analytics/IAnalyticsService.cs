namespace Quorvel.Framework;

public static class AnalyticsServiceConsts
{
    public const string SDK_VERSION = "3.9.0";
    public const string SERVICE_MODULE_NAME = "ANALYTICS-API";
    public const string Context = "AnalyticsService";
}

/// <summary>How the analytics client keeps and sends its events.</summary>
public enum BufferType
{
    SYNC,
    ASYNC,
    ASYNC_THREAD_OPTIMIZED,
}

/// <summary>What one analytics adapter tells the others.</summary>
public class AnalyticsImplementationEvent(string type, object? data)
{
    public string type { get; } = type;

    public object? data { get; } = data;
}

/// <summary>Where everything that happens is told, whoever listens.</summary>
public interface IAnalyticsService : IService
{
    event Action<AnalyticsImplementationEvent> implementationEventDelegate;

    QVEnvironment Environment { get; }

    /// <summary>The purchase as the adapter of that name would send it, for a server that sends it itself.</summary>
    object? CreateServerRevenueEvent(string? i_implementation, int i_amount, IReadOnlyDictionary<string, object?>? i_parameters);

    /// <param name="amount">In hundredths.</param>
    void TrackRevenue(int amount, IReadOnlyDictionary<string, object?>? parameters);

    void TrackEvent(string eventName, IReadOnlyDictionary<string, object?>? eventData);

    void PublishEvent(AnalyticsImplementationEvent i_e);

    /// <summary>Forgets all events on this device and records none any more.</summary>
    void DestroyAnalyticsData();

    IAnalyticsAdapter? GetImplementationById(string i_id);

    /// <summary>Adds a field to every event from now on; it is asked for its value each time.</summary>
    void AddConfigFromContext(string key, Func<object?> data);

    void RemoveConfigFromContext(string key);
}

/// <summary>One receiver of what is told to the <see cref="IAnalyticsService"/>.</summary>
public interface IAnalyticsAdapter
{
    void SetService(IAnalyticsService? service);

    IAnalyticsService? GetService();

    object? CreateServerRevenueEvent(int i_amount, IReadOnlyDictionary<string, object?>? i_parameters);

    void TrackRevenue(int i_amount, IReadOnlyDictionary<string, object?>? i_parameters);

    void TrackEvent(string i_eventName, IReadOnlyDictionary<string, object?>? i_eventData);

    void AddConfigFromContext(string i_key, Func<object?> i_data);

    void RemoveConfigFromContext(string i_key);

    void Start();

    void Awake();

    void Destroy();

    bool IsReady();

    string GetImplementationId();

    void DestroyAnalyticsData();

    void Enable(bool i_isEnabled);
}
