namespace Quorvel.Framework;

/// <summary>The attribution service has given this installation an id.</summary>
public sealed class AdjustAttributionEvent(string? adId) : AnalyticsImplementationEvent(TYPE, null)
{
    public const string TYPE = "AdjustAttributionEvent";

    public string? adId { get; } = adId;
}

/// <summary>Hands revenues, and the events that have a token there, to the attribution service.</summary>
public sealed class AdjustAdapter(IAttributionSdk sdk) : AbstractAnalyticsAdapter
{
    public const string IMPLEMENTATION_ID = "Adjust";
    private const string PARAMETER__ISO_CURRENCY_CODE = "isoCurrencyCode";

    private string? appToken;
    private string? revenueEventToken;
    private string? attributionEventToken;
    private IReadOnlyDictionary<string, string>? customEventTokenMap;

    public override void Start()
    {
        isReady = HasSettings()
            && SetConfigFromContext<string>(token => appToken = token, "AdjustAppToken", ConfigOptions.Required)
            && SetConfigFromContext<string>(token => revenueEventToken = token, "AdjustRevenueEventToken")
            && SetConfigFromContext<string>(token => attributionEventToken = token, "AdjustAttributionEventToken")
            && SetConfigFromContext<IReadOnlyDictionary<string, string>>(map => customEventTokenMap = map, "AdjustCustomEventTokenMap");
        if (!isReady)
            return;
        var isSandbox = IsDevelopment(service);
        sdk.Start(new AttributionConfig(appToken!, isSandbox, isSandbox ? LogLevel.Verbose : LogLevel.Info)
        {
            SessionSucceeded = () => Publish("session"),
            SessionFailed = () => _logger.Debug("Ad ID cannot be retrieved because session failed."),
            EventSucceeded = () => Publish("event"),
            EventFailed = () => _logger.Debug("Ad ID cannot be retrieved because event failed."),
        });
    }

    public override void TrackEvent(string i_eventName, IReadOnlyDictionary<string, object?>? i_eventData)
    {
        if (customEventTokenMap?.GetValueOrDefault(i_eventName) is { } token)
            sdk.TrackEvent(new AttributionEvent(token));
        else
            _logger.Log(IsDevelopment(service) ? LogLevel.Debug : LogLevel.Verbose, $"Event '{i_eventName}' is not defined for this adapter.");
    }

    public override void TrackRevenue(int i_amount, IReadOnlyDictionary<string, object?>? i_parameters) =>
        sdk.TrackEvent(Revenue(i_amount, i_parameters));

    public override object? CreateServerRevenueEvent(int i_amount, IReadOnlyDictionary<string, object?>? i_parameters) =>
        Revenue(i_amount, i_parameters);

    public override void AddConfigFromContext(string i_key, Func<object?> i_data) { }

    public override void RemoveConfigFromContext(string i_key) { }

    public override string GetImplementationId() => IMPLEMENTATION_ID;

    public override void DestroyAnalyticsData() { }

    public override void Enable(bool i_isEnabled)
    {
        sdk.IsEnabled = i_isEnabled;
        _logger.Debug($"Enabled Adjust: {i_isEnabled}");
    }

    private AttributionEvent Revenue(int amount, IReadOnlyDictionary<string, object?>? parameters) =>
        new(revenueEventToken ?? "", amount / 100.0, parameters?.GetValueOrDefault(PARAMETER__ISO_CURRENCY_CODE) as string ?? "USD");

    private void Publish(string source)
    {
        _logger.Debug($"We got adjust adid via {source}. Publishing event through proxy.");
        service?.PublishEvent(new AdjustAttributionEvent(sdk.AttributionId));
    }
}
