using Quorvel.Framework.Analytics;

namespace Quorvel.Framework;

/// <summary>Hands everything to the maker's own client.</summary>
public sealed class QuorvelAnalyticsAdapter : AbstractAnalyticsAdapter
{
    public const string IMPLEMENTATION_ID = "QuorvelAnalytics";
    private const string ATTRIBUTION_SENT_DB_KEY = "AttributionSent";

    private readonly QVAConfig config = new(setEnvAutomatically: true);

    public override void SetService(IAnalyticsService? service)
    {
        if (service != null)
            service.implementationEventDelegate += OnImplementationEvent;
        else if (this.service != null)
            this.service.implementationEventDelegate -= OnImplementationEvent;
        base.SetService(service);
    }

    public override void Start()
    {
        isReady = Configure() && QVA.IsValidConfig(config);
        if (isReady)
            QVA.Init(config);
    }

    public override void Destroy() => SetService(null);

    public override void TrackEvent(string i_eventName, IReadOnlyDictionary<string, object?>? i_eventData) =>
        QVA.TrackEvent(i_eventName, i_eventData);

    public override void TrackRevenue(int i_amount, IReadOnlyDictionary<string, object?>? i_parameters) =>
        QVA.TrackRevenue(i_amount, i_parameters);

    public override object? CreateServerRevenueEvent(int i_amount, IReadOnlyDictionary<string, object?>? i_parameters) =>
        QVA.CreateServerRevenueEvent(i_amount, i_parameters);

    public override void AddConfigFromContext(string i_key, Func<object?> i_data) => config.PayloadAdditions[i_key] = () => i_data()?.ToString();

    public override void RemoveConfigFromContext(string i_key) => config.PayloadAdditions.Remove(i_key);

    public override string GetImplementationId() => IMPLEMENTATION_ID;

    public override void DestroyAnalyticsData()
    {
        Log.Info("------------------------------- delete 002");
        QVA.DestroyAnalyticsData();
    }

    public override void Enable(bool i_isEnabled) => _logger.Info($"Enable is called with parameter: {i_isEnabled}");

    /// <summary>What stands in the settings wins over what the application knows of itself.</summary>
    private bool Configure()
    {
        config.ApplicationVersion = AppSettings.version;
        if (ServiceLocator.Instance.HasService<IUserService>())
        {
            var user = ServiceLocator.Instance.GetService<IUserService>();
            config.IDFA = user.GetIDFA();
            config.UserUniqueId = user.GetUserID();
        }
        if (!HasSettings()
            || !SetConfigFromContext<string>(id => config.ApplicationId = id, "ApplicationId", ConfigOptions.Required)
            || !SetConfigFromContext<string>(version => config.ApplicationVersion = version, "ApplicationVersion")
            || !SetConfigFromContext<string>(id => config.IDFA = id, "IDFA")
            || !SetConfigFromContext<string>(id => config.UserUniqueId = id, "UserUniqueId")
            || !SetConfigFromContext<IReadOnlyDictionary<string, Func<string?>>>(AddExtras, "PayloadExtras"))
            return false;
        config.bufferType = Context.GetInstance().GetData(AnalyticsServiceConsts.Context, "BufferType", BufferType.SYNC);
        config.Mode = IsDevelopment(service) ? Mode.DEBUG : Mode.PROD;
        return true;
    }

    private void AddExtras(IReadOnlyDictionary<string, Func<string?>>? extras)
    {
        foreach (var (key, value) in extras ?? new Dictionary<string, Func<string?>>())
            config.PayloadAdditions[key] = value;
    }

    /// <summary>The attribution service has found out who this installation is: the collector hears it once.</summary>
    private void OnImplementationEvent(AnalyticsImplementationEvent told)
    {
        if (told is not AdjustAttributionEvent attribution)
            return;
        var store = ServiceLocator.Instance.GetService<IPersistencyService>();
        if (store.GetBool(ATTRIBUTION_SENT_DB_KEY, false))
        {
            _logger.Debug("Adjust attribution sent previously. Skipping resending.");
            return;
        }
        QVA.TrackAttribution(attribution.adId);
        store.SetBool(ATTRIBUTION_SENT_DB_KEY, true);
    }
}
