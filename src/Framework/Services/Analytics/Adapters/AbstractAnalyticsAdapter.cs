namespace Quorvel.Framework;

[Flags]
public enum ConfigOptions
{
    None = 0,

    /// <summary>Without it the adapter does not start.</summary>
    Required = 1,

    /// <summary>Something of another type counts as nothing instead of being refused.</summary>
    Nullable = 2,
}

/// <summary>What the adapters share: their service, their state, and the reading of their settings.</summary>
public abstract class AbstractAnalyticsAdapter : IAnalyticsAdapter
{
    protected IAnalyticsService? service;
    protected bool isReady;

    protected LogWriter _logger => field ??= QVLogger.GetLogWriter(GetType());

    public virtual void SetService(IAnalyticsService? service) => this.service = service;

    public IAnalyticsService? GetService() => service;

    public abstract object? CreateServerRevenueEvent(int i_amount, IReadOnlyDictionary<string, object?>? i_parameters);

    public abstract void TrackRevenue(int i_amount, IReadOnlyDictionary<string, object?>? i_parameters);

    public abstract void TrackEvent(string i_eventName, IReadOnlyDictionary<string, object?>? i_eventData);

    public abstract void AddConfigFromContext(string i_key, Func<object?> i_data);

    public abstract void RemoveConfigFromContext(string i_key);

    public virtual void Start() { }

    public virtual void Awake() { }

    public virtual void Destroy() { }

    public bool IsReady() => isReady;

    public abstract string GetImplementationId();

    public abstract void DestroyAnalyticsData();

    public abstract void Enable(bool i_isEnabled);

    protected static bool CheckOption(ConfigOptions i_options, ConfigOptions i_option) => i_options.HasFlag(i_option);

    protected static bool IsDevelopment(IAnalyticsService? service) =>
        service?.Environment is QVEnvironment.DEVELOPMENT or QVEnvironment.TEST;

    protected bool HasSettings()
    {
        if (Context.GetInstance().HasContext(AnalyticsServiceConsts.Context))
            return true;
        _logger.Critical($"The context '{AnalyticsServiceConsts.Context}' is not defined. Analytics Service will not be initialized.");
        return false;
    }

    /// <summary>Reads a setting when it is there.</summary>
    /// <returns>False when the adapter cannot start with what it has found.</returns>
    protected bool SetConfigFromContext<T>(Action<T?> i_configVar, string i_contextKey, ConfigOptions i_options = ConfigOptions.None)
    {
        var context = Context.GetInstance();
        if (!context.ContainsData(AnalyticsServiceConsts.Context, i_contextKey))
        {
            if (!CheckOption(i_options, ConfigOptions.Required))
                return true;
            _logger.Critical($"The context does not contain mandatory property '{i_contextKey}'. Analytics Service will not be initialized.");
            return false;
        }
        if (context.GetData(AnalyticsServiceConsts.Context, i_contextKey) is T value)
            i_configVar(value);
        else if (CheckOption(i_options, ConfigOptions.Nullable))
            i_configVar(default);
        else
        {
            _logger.Critical($"The context does not contain a valid {i_contextKey}. It should be type of {typeof(T).Name}.");
            return false;
        }
        return true;
    }
}
