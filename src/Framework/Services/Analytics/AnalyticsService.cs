namespace Quorvel.Framework;

/// <summary>Hands everything that it is told to its adapters, in their order.</summary>
public sealed class AnalyticsService : AbstractService, IAnalyticsService, IPlayerDataKeeper
{
    private readonly IReadOnlyList<IAnalyticsAdapter> implementations;
    private bool isReady;

    [ServiceDependency(typeof(IPersistencyService))]
    private readonly IPersistencyService db = null!;

    /// <param name="implementations">Null for the usual ones.</param>
    public AnalyticsService(IReadOnlyList<IAnalyticsAdapter>? implementations = null)
    {
        this.implementations = implementations ?? [new QuorvelAnalyticsAdapter(), new AdjustAdapter(new LocalAttributionSdk())];
        foreach (var adapter in this.implementations)
            adapter.SetService(this);
    }

    public event Action<AnalyticsImplementationEvent>? implementationEventDelegate;

    public QVEnvironment Environment { get; private set; } = QVEnvironment.PRODUCTION;

    public bool IsReady() => isReady;

    public override void Awake()
    {
        if (!Context.GetInstance().HasContext(AnalyticsServiceConsts.Context))
        {
            logger.Critical($"The context '{AnalyticsServiceConsts.Context}' is not defined. Analytics Service will not be initialized.");
            return;
        }
        Environment = Context.GetInstance().GetData(AnalyticsServiceConsts.Context, "Environment", QVEnvironment.PRODUCTION);
        foreach (var adapter in implementations)
            adapter.Awake();
    }

    public override void Start()
    {
        if (db == null)
        {
            logger.Critical("IPersistencyService is required for AnalyticsService. Please Boot this service first.");
            return;
        }
        foreach (var adapter in implementations)
        {
            adapter.Start();
            if (!adapter.IsReady())
            {
                logger.Critical($"'{adapter.GetImplementationId()}' AnalyticsAdapter is not ready. Please check the Config.");
                return;
            }
        }
        isReady = true;
    }

    public override void Destroy()
    {
        foreach (var adapter in implementations)
            adapter.Destroy();
    }

    public object? CreateServerRevenueEvent(string? i_implementation, int i_amount, IReadOnlyDictionary<string, object?>? i_parameters) =>
        GetImplementationById(i_implementation)?.CreateServerRevenueEvent(i_amount, i_parameters);

    public void TrackRevenue(int amount, IReadOnlyDictionary<string, object?>? parameters) =>
        WhenReady(adapter => adapter.TrackRevenue(amount, parameters));

    public void TrackEvent(string eventName, IReadOnlyDictionary<string, object?>? eventData) =>
        WhenReady(adapter => adapter.TrackEvent(eventName, eventData));

    public void PublishEvent(AnalyticsImplementationEvent i_e)
    {
        if (CheckReady())
            implementationEventDelegate?.Invoke(i_e);
    }

    public void DestroyAnalyticsData()
    {
        foreach (var adapter in implementations)
        {
            Log.Info("------------------------------- delete 001");
            adapter.DestroyAnalyticsData();
        }
    }

    void IPlayerDataKeeper.ForgetPlayer() => DestroyAnalyticsData();

    public IAnalyticsAdapter? GetImplementationById(string? i_id) =>
        implementations.FirstOrDefault(adapter => adapter.GetImplementationId() == i_id);

    public void AddConfigFromContext(string key, Func<object?> data)
    {
        foreach (var adapter in implementations)
            adapter.AddConfigFromContext(key, data);
    }

    public void RemoveConfigFromContext(string key)
    {
        foreach (var adapter in implementations)
            adapter.RemoveConfigFromContext(key);
    }

    private void WhenReady(Action<IAnalyticsAdapter> tell)
    {
        if (!CheckReady())
            return;
        foreach (var adapter in implementations)
            tell(adapter);
    }

    private bool CheckReady()
    {
        if (!isReady)
            logger.Critical("You cannot use this service, because it is not ready. Please make sure that is properly booted.");
        return isReady;
    }
}
