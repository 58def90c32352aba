using System.Security.Cryptography;
using Newtonsoft.Json;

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
/// The events that wait, oldest first, and their file with one enciphered line for each. Only the oldest is ever posted,
/// so the collector gets them in order; after a failure it waits for the next reason to send.
/// </summary>
public abstract class AbstractBuffer : IBuffer
{
    protected readonly QVAConfig m_config;
    protected readonly LogWriter logger;

    private readonly string m_filename;
    private readonly SceneAdapter m_adapter;
    private readonly Crypter cipher = AnalyticsFiles.CreateCipher();

    /// <summary>Guards the list. Nobody holds it while a file is written, so that the game never waits for the disk.</summary>
    private readonly Lock syncLock = new();

    private readonly List<Event> m_buffer = [];

    /// <summary>The lines of the events as they were last written; enciphering them all for each new one would take ever longer.</summary>
    private Dictionary<Event, (object? Payload, string Text)> lines = [];

    protected AbstractBuffer(string i_bufferFile, QVAConfig i_config, SceneAdapter i_adapter)
    {
        logger = QVLogger.GetLogWriter(GetType());
        logger.Info("Buffer created...");
        m_filename = AnalyticsFiles.PathOf(i_bufferFile);
        (m_config, m_adapter) = (i_config, i_adapter);
        LoadFromFile();
    }

    /// <summary>The oldest event is on its way.</summary>
    protected bool IsInProgress { get; set; }

    protected bool IsEmpty
    {
        get
        {
            lock (syncLock)
                return m_buffer.Count == 0;
        }
    }

    public abstract void Send(Event anEvent);

    public abstract void Persist();

    public abstract void KickQueue();

    public abstract void DestroyBuffer();

    public virtual bool HasPendingEvents() => !IsEmpty;

    protected abstract void OnSuccess();

    protected abstract void OnFailure();

    protected void Add(Event anEvent)
    {
        lock (syncLock)
            m_buffer.Add(anEvent);
    }

    protected void RemoveHead()
    {
        lock (syncLock)
            m_buffer.RemoveAt(0);
    }

    protected void SendFirstInQueue()
    {
        if (IsInProgress || Head is not { } head)
            return;
        IsInProgress = true;
        HTTPAdapter.SendEvent(m_adapter, m_config, head, OnSuccess, OnFailure);
    }

    /// <summary>The event says that it had to wait.</summary>
    protected void MarkHeadAsOffline() =>
        EventUtils.AddOnlineStatusToPayload(Head, QVAConfig.ANALYTICS_EVENT_PAYLOAD_VALUE__CLIENT_OFFLINE);

    /// <summary>Only one thread at a time calls this. The old file stays until the new one is whole.</summary>
    protected void WriteToFile()
    {
        Event[] events;
        lock (syncLock)
            events = [.. m_buffer];
        lines = events.ToDictionary(static anEvent => anEvent, LineOf);
        try
        {
            using (var writer = new LocalFileWriter(m_filename + AnalyticsFiles.Unfinished))
            {
                foreach (var anEvent in events)
                    writer.WriteLine(lines[anEvent].Text);
            }
            File.Move(m_filename + AnalyticsFiles.Unfinished, m_filename, overwrite: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            logger.Warning($"Events wait in memory only, as their file cannot be written: {exception.Message}");
        }
    }

    private Event? Head
    {
        get
        {
            lock (syncLock)
                return m_buffer is [var head, ..] ? head : null;
        }
    }

    private (object? Payload, string Text) LineOf(Event anEvent)
    {
        var payload = anEvent.p;
        return lines.TryGetValue(anEvent, out var line) && line.Payload == payload
            ? line
            : (payload, cipher.encrypt(QVJson.Serialize(anEvent)));
    }

    /// <summary>An event that cannot be read is left out; those behind it are not.</summary>
    private void LoadFromFile()
    {
        try
        {
            using var reader = new EncryptedLocalReader(m_filename, cipher);
            while (TryRead(reader, out var anEvent))
            {
                if (anEvent != null)
                    m_buffer.Add(anEvent);
            }
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            logger.Critical($"Failed to load from buffer: {exception}");
        }
    }

    /// <returns>False at the end of the file.</returns>
    private bool TryRead(EncryptedLocalReader reader, out Event? anEvent)
    {
        anEvent = null;
        try
        {
            if (reader.ReadLine() is not { } line)
                return false;
            anEvent = QVJson.Deserialize<Event>(line);
        }
        catch (Exception exception) when (exception is FormatException or CryptographicException or JsonException)
        {
            logger.Critical($"Failed to load from buffer: {exception}");
        }
        return true;
    }
}
