/*
 * Gives the game one static entrance to analytics: Init checks a configuration and builds a
 * QVAClient, and the tracking calls go on to that client. It is kept in a Holder reached through
 * PerRun, so this class has no other changing state. Tracking before Init logs a hint and does
 * nothing more, while HasPendingEvents and DestroyAnalyticsData accept a missing client in
 * silence.
 */
namespace Quorvel.Framework.Analytics;

/// <summary>The analytics client of this run. Before <see cref="Init"/> nothing is recorded.</summary>
public static class QVA
{
    private static readonly LogWriter logger = QVLogger.GetLogWriter(typeof(QVA));
    private static readonly PerRun<Holder> run = new(static () => new Holder());

    /// <summary>Null without a client.</summary>
    public static QVAConfig? config => _analytics?.config;

    private static QVAClient? _analytics => run.Value.Client;

    public static void Init(QVAConfig config)
    {
        // Validity comes first, so a bad configuration logs its fault even when a client exists. A
        // valid second one is ignored, and the first stays in force.
        if (!IsValidConfig(config))
            logger.Info("Invalid configuration provided.");
        else if (_analytics != null)
            logger.Info("Already initialized, no action taken.");
        else
            run.Value.Client = new QVAClient(config);
    }

    public static bool IsValidConfig(QVAConfig config)
    {
        // The arms are tried from the top, so one fault is named at a time: with both ids missing,
        // only the application's is logged.
        var fault = config switch
        {
            { ApplicationId: null or "" } => "Config does not provide an application identifier.",
            { UserUniqueId: null or "" } => "Config does not provide a unique user identifier.",
            { ApplicationVersion: null or "" } =>
                "Config does not provide an Application Version, events will not be logged without a version.",
            _ => null,
        };
        if (fault != null)
            logger.Info(fault);
        return fault == null;
    }

    public static void TrackEvent(string eventType, IReadOnlyDictionary<string, object?>? parameters) =>
        Client()?.TrackEvent(eventType, parameters);

    /// <param name="amount">In hundredths.</param>
    public static void TrackRevenue(int amount, IReadOnlyDictionary<string, object?>? parameters) =>
        Client()?.TrackRevenue(amount, parameters);

    public static Event? CreateServerRevenueEvent(int amount, IReadOnlyDictionary<string, object?>? parameters) =>
        Client()?.CreateServerRevenueEvent(amount, parameters);

    /// <summary>Tells the collector under which id the attribution service knows this installation.</summary>
    /// <param name="idfa">By default the configured one.</param>
    public static void TrackAttribution(string? attributionId, string? idfa = null, string? userId = null)
    {
        if (Client() is not { } client)
            return;
        // An empty argument falls back to the configured id. If that is empty too, the lack is
        // only logged and the mapping still goes out.
        idfa = string.IsNullOrEmpty(idfa) ? client.config.IDFA : idfa;
        if (string.IsNullOrEmpty(idfa))
            logger.Info("You need to provide IDFA either via parameter or in Config for Attribution.");
        client.TrackAttribution(attributionId, idfa, userId);
    }

    public static bool HasPendingEvents() => _analytics?.HasPendingEvents() ?? false;

    /// <summary>
    /// The destroyed client stays in the holder, so a later Init in the same run finds it and
    /// creates no other.
    /// </summary>
    public static void DestroyAnalyticsData()
    {
        if (_analytics == null)
            return;
        Log.Info("------------------------------- delete 003");
        _analytics.DestroyAnalyticsData();
    }

    private static QVAClient? Client()
    {
        if (_analytics == null)
            logger.Info("SDK has not been initialized. Initialize it first with QuorvelAnalytics.Init().");
        return _analytics;
    }

    private sealed class Holder
    {
        public QVAClient? Client { get; set; }
    }
}
