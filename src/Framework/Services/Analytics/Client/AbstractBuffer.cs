namespace Quorvel.Framework.Analytics;

/// <summary>Keeps events until the collector has taken them.</summary>
public interface IBuffer
{
    void Send(Event anEvent);

    void Persist();

    /// <summary>Begins to send what an earlier run has left.</summary>
    void KickQueue();

    void DestroyBuffer();

    bool HasPendingEvents();
}

/// <summary>
/// Sends the events that wait, one after the other. Only the oldest is ever posted, so the collector gets them in order;
/// after a failure it waits for the next reason to send.
/// </summary>
public abstract class AbstractBuffer : IBuffer
{
    protected readonly QVAConfig m_config;
    protected readonly LogWriter logger;

    private readonly SceneAdapter m_adapter;
    private readonly EventFile m_buffer;

    protected AbstractBuffer(string i_bufferFile, QVAConfig i_config, SceneAdapter i_adapter)
    {
        logger = QVLogger.GetLogWriter(GetType());
        logger.Info("Buffer created...");
        m_config = i_config;
        m_adapter = i_adapter;
        m_buffer = new EventFile(AnalyticsFiles.PathOf(i_bufferFile));
    }

    /// <summary>The oldest event is on its way.</summary>
    protected bool IsInProgress { get; set; }

    protected bool IsEmpty => m_buffer.IsEmpty;

    public abstract void Send(Event anEvent);

    public abstract void Persist();

    public abstract void KickQueue();

    public abstract void DestroyBuffer();

    public virtual bool HasPendingEvents() => !IsEmpty;

    protected abstract void OnSuccess();

    protected abstract void OnFailure();

    protected void Add(Event anEvent) => m_buffer.Add(anEvent);

    protected void RemoveHead() => m_buffer.RemoveFirst();

    protected void SendFirstInQueue()
    {
        if (IsInProgress || m_buffer.First is not { } head)
            return;
        IsInProgress = true;
        HTTPAdapter.SendEvent(m_adapter, m_config, head, OnSuccess, OnFailure);
    }

    /// <summary>The event says that it had to wait.</summary>
    protected void MarkHeadAsOffline()
    {
        if (m_buffer.First is { } head && EventUtils.AddOnlineStatusToPayload(head, QVAConfig.ANALYTICS_EVENT_PAYLOAD_VALUE__CLIENT_OFFLINE))
            m_buffer.ReplaceFirst(head);
    }

    /// <summary>Only one thread at a time calls this.</summary>
    protected void WriteToFile() => m_buffer.Save();
}
