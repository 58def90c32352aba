/*
 * Turns tracking calls into events of the current session and hands them to a buffer; only the
 * attribution mapping goes straight to HTTPAdapter. The constructor sets up adapter, buffer and
 * session in that order, then sends the install event once and a login. The adapter reports
 * pauses, which end the session, and returns, which open one and add a login if its index has
 * changed. Quitting, destruction of the adapter and DestroyAnalyticsData all lead to terminate,
 * and the last also sets a flag that makes later tracking calls do nothing.
 */
using System.Globalization;

namespace Quorvel.Framework.Analytics;

/// <summary>Makes events of what it is told, numbers the player's sessions, and hands all to the buffer.</summary>
public sealed class QVAClient
{
    private const string FILENAME = "quorvel_analytics_store";
    private const string BUFFER_FILENAME = "quorvel_analytics_buffer";
    private const string IS_INSTALL_SENT = "installSent";

    private readonly LogWriter logger = QVLogger.GetLogWriter<QVAClient>();
    /// <summary>
    /// Shared with each Session, which keeps its index and times here beside the mark that the
    /// install was sent.
    /// </summary>
    private readonly DictionaryFile m_storage = new(FILENAME);
    private readonly Mode m_mode;
    private readonly SceneObject m_object = new("_quorvel_analytics");
    private readonly SceneAdapter m_adapter;
    private readonly IBuffer m_buffer;

    /// <summary>Stays after its end, as something may still happen between a pause and the program's end.</summary>
    private Session m_session = null!;

    /// <summary>
    /// The index of the session ended last, or -1 while this client has ended none. The -1 keeps
    /// the first initSession from sending a login, which the constructor sends itself.
    /// </summary>
    private long m_lastIndex = -1;
    private bool m_isPaused;
    /// <summary>
    /// Set once and not taken back; the tracking methods and OnPause look at it before they do
    /// anything.
    /// </summary>
    private bool analyticsDataDestroyed;

    /// <summary>
    /// The order matters: Trace reads m_mode, the buffer is given the adapter, and an event needs
    /// m_session. A first start sends INSTALL and then LOGIN, a later one LOGIN alone.
    /// </summary>
    public QVAClient(QVAConfig config)
    {
        this.config = config;
        m_mode = config.Mode;
        Trace("Initializing Quorvel Analytics in DEBUG mode.");
        m_adapter = initAdapter();
        m_buffer = initBuffer();
        m_buffer.KickQueue();
        initSession();
        if (!hasSentInstallBefore())
            trackInstall();
        trackLogin();
    }

    public QVAConfig config { get; }

    public void TrackEvent(string i_eventType, IReadOnlyDictionary<string, object?>? i_parameters)
    {
        if (analyticsDataDestroyed)
            return;
        Trace("Tracking Event.");
        sendEvent(getEvent(EventType.EVENT, Copy(i_parameters), i_eventType));
    }

    public void TrackRevenue(int i_amount, IReadOnlyDictionary<string, object?>? i_parameters)
    {
        if (analyticsDataDestroyed)
            return;
        Trace("Tracking Revenue.");
        sendEvent(createRevenueEvent(EventType.REVENUE, i_amount, i_parameters));
    }

    /// <returns>The event as a server would send it; null when the player's data has been deleted.</returns>
    public Event? CreateServerRevenueEvent(int i_amount, IReadOnlyDictionary<string, object?>? i_parameters)
    {
        if (analyticsDataDestroyed)
            return null;
        Trace("Creating Server Revenue Event.");
        return createRevenueEvent(EventType.SERVER_REVENUE, i_amount, i_parameters);
    }

    /// <summary>Sent at once and never again.</summary>
    public void TrackAttribution(string? i_attributionId, string? i_idfa, string? i_userId)
    {
        if (analyticsDataDestroyed)
            return;
        Trace("Tracking Attribution.");
        sendAttribution(getEvent(EventType.EVENT, new() { ["adid"] = i_attributionId, ["idfa"] = i_idfa, ["platform"] = "android" }, "id_mapping"));
    }

    public bool HasPendingEvents() => m_buffer.HasPendingEvents();

    /// <summary>Ends the client, whose buffer would write its file again, and then deletes its files.</summary>
    public void DestroyAnalyticsData()
    {
        Log.Info("------------------------------- delete 004");
        if (analyticsDataDestroyed)
            return;
        // Must come before the deletion, because ending the session flushes its end time to the
        // store.
        terminate();
        analyticsDataDestroyed = true;
        const string signature = FILENAME + ".signature";
        string[] files =
        [
            FILENAME, signature, FILENAME + AnalyticsFiles.Unfinished, BUFFER_FILENAME,
            signature + AnalyticsFiles.Unfinished, BUFFER_FILENAME + AnalyticsFiles.Unfinished,
        ];
        // Index counts from 0, so the six paths are logged as 005 to 010.
        foreach (var (index, path) in files.Select(AnalyticsFiles.PathOf).Index())
        {
            Log.Info($"------------------------------- delete {5 + index:000} {path} -- {File.Exists(path)}");
            File.Delete(path);
        }
    }

    /// <summary>Parameters are texts, as the player's system writes them.</summary>
    private static OrderedDictionary<string, string?> Copy(IReadOnlyDictionary<string, object?>? parameters)
    {
        // The values become text here and now, so a later change to the caller's dictionary does
        // not reach the event. Null stays null, and 1.5 becomes "1,5" where the culture writes a
        // decimal comma.
        var payload = new OrderedDictionary<string, string?>();
        foreach (var (key, value) in parameters ?? new Dictionary<string, object?>())
            payload.Add(key, value == null ? null : Convert.ToString(value, CultureInfo.CurrentCulture));
        return payload;
    }

    private SceneAdapter initAdapter()
    {
        Trace("Initializing scene adapter.");
        var adapter = m_object.Add<SceneAdapter>().Configurate(m_mode);
        adapter.AddListeners(OnPause, terminate);
        return adapter;
    }

    /// <summary>
    /// The kinds share one file name, so DestroyAnalyticsData can delete the same paths whichever
    /// was chosen.
    /// </summary>
    private IBuffer initBuffer() => config.bufferType switch
    {
        BufferType.ASYNC => new BufferAsync(BUFFER_FILENAME, config, m_adapter),
        BufferType.ASYNC_THREAD_OPTIMIZED => new BufferAsyncThreadOptimized(BUFFER_FILENAME, config, m_adapter),
        _ => new BufferSync(BUFFER_FILENAME, config, m_adapter),
    };

    /// <summary>
    /// Only a change of state counts: a second pause does not move the end time, and a resume
    /// without a pause does not replace the session.
    /// </summary>
    private void OnPause(bool paused)
    {
        if (analyticsDataDestroyed || paused == m_isPaused)
            return;
        if (paused)
            killSession();
        else
            initSession();
        m_isPaused = paused;
    }

    /// <summary>
    /// Example: session 7 is paused. After 100 seconds the new Session object still has index 7 and
    /// no login follows; after 400 seconds it has index 8, which differs from m_lastIndex, and a
    /// login is sent.
    /// </summary>
    private void initSession()
    {
        m_session = new Session(m_storage);
        logger.Log(LogLevel.Custom, "Creating session", QVLogger.COLOR__YELLOW);
        if (!isANewSession())
            return;
        logger.Log(LogLevel.Custom, "Session is a new session, tracking new login.", QVLogger.COLOR__YELLOW);
        trackLogin();
    }

    /// <summary>Whether the player has been away for so long that another session has begun.</summary>
    private bool isANewSession() => m_lastIndex != -1 && m_lastIndex != m_session.GetIndex();

    private void killSession()
    {
        m_lastIndex = m_session.GetIndex();
        m_session.EndSession();
    }

    /// <summary>
    /// The key's presence decides, not the value stored under it.
    /// </summary>
    private bool hasSentInstallBefore() => m_storage.HasKey(IS_INSTALL_SENT);

    private void trackInstall()
    {
        Trace("Tracking install.");
        sendEvent(getEvent(EventType.INSTALL));
        // Written only after the event was handed over, and flushed at once. If the program ends
        // between the two, the next start sends the install again rather than leaving it out.
        m_storage.SetBool(IS_INSTALL_SENT, true, flush: true);
    }

    private void trackLogin()
    {
        Trace("Tracking login.");
        sendEvent(getEvent(EventType.LOGIN));
    }

    /// <summary>
    /// Reads m_session at the time of the call, so an event made during a pause still belongs to
    /// the session that was ended.
    /// </summary>
    private Event getEvent(EventType type, OrderedDictionary<string, string?>? payload = null, string? eventName = null, int amount = 0) =>
        EventFactory.CreateEvent(m_session, type, payload, eventName, amount, config);

    private Event createRevenueEvent(EventType type, int amount, IReadOnlyDictionary<string, object?>? parameters) =>
        getEvent(type, Copy(parameters), amount: amount);

    private void sendAttribution(Event mapping)
    {
        TraceEvent("Sending attribution: ", mapping);
        HTTPAdapter.SendAttribution(m_adapter, config, mapping,
            () => Trace("Attribution sending results in success."),
            () => Trace("Attribution sending results in fail."));
    }

    private void sendEvent(Event anEvent)
    {
        TraceEvent("Sending event: ", anEvent);
        m_buffer.Send(anEvent);
    }

    /// <summary>
    /// A paused session has its end time already, and a second one would shorten the absence.
    /// Paused at 1000 and quit at 1200, it keeps 1000; a start at 1350 then counts 350 seconds and
    /// opens a new session, where 1200 would give 150 and continue the old one.
    /// </summary>
    private void terminate()
    {
        if (!m_isPaused)
            killSession();
        m_buffer.DestroyBuffer();
        destroyAdapter();
    }

    private void destroyAdapter()
    {
        Trace("Destroying scene adapter.");
        // Must precede Destroy, because the adapter's OnDestroyed calls the listener that is
        // terminate, which would then run a second time.
        m_adapter.RemoveListeners();
        m_object.SetActive(false); // ends its requests now: an answer in this frame would write the buffer's file again
        m_object.Destroy();
    }

    private void Trace(string text)
    {
        if (m_mode == Mode.DEBUG)
            logger.Info(text);
    }

    /// <summary>Events hold the player's ids, which have no business in the log of a player's own game.</summary>
    private void TraceEvent(string text, Event anEvent)
    {
        // Serializes inside the check, so that no text is built outside DEBUG, as it would be if
        // the finished string were passed to Trace.
        if (m_mode == Mode.DEBUG)
            logger.Info(text + QVJson.Serialize(anEvent));
    }
}
