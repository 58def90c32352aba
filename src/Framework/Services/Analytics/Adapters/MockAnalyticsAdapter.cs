namespace Quorvel.Framework;

/// <summary>Says what it is told and does nothing else. Nothing uses it yet.</summary>
public sealed class MockAnalyticsAdapter : AbstractAnalyticsAdapter
{
    public const string IMPLEMENTATION_ID = "Mock";

    public override void Start()
    {
        Say("Mock Analytics starting.");
        isReady = true;
    }

    public override void Destroy() => Say("Mock Analytics destroying.");

    public override void TrackEvent(string i_eventName, IReadOnlyDictionary<string, object?>? i_eventData) =>
        Say($"Tracking Event: {i_eventName}");

    public override void TrackRevenue(int i_amount, IReadOnlyDictionary<string, object?>? i_parameters) =>
        Say($"Tracking Revenue: {i_amount}");

    public override object? CreateServerRevenueEvent(int i_amount, IReadOnlyDictionary<string, object?>? i_parameters)
    {
        Say($"Creating Server Revenue Event: {i_amount}");
        return null;
    }

    public override void AddConfigFromContext(string i_key, Func<object?> i_data) => Say($"Adding config from context: {i_key}");

    public override void RemoveConfigFromContext(string i_key) => Say($"Removing config from context: {i_key}");

    public override string GetImplementationId() => IMPLEMENTATION_ID;

    public override void DestroyAnalyticsData() => Say("Destroy Analytics Data called...");

    public override void Enable(bool i_isEnabled) => Say($"Enable called with parameter: {i_isEnabled}");

    private void Say(string text) => _logger.Log(LogLevel.Custom, text, QVLogger.DEFAULT_MOCK_LOG_COLOR);
}
