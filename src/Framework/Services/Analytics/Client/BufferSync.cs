namespace Quorvel.Framework.Analytics;

/// <summary>Does everything at once on the main thread, for programs that send little.</summary>
public sealed class BufferSync(string i_bufferFile, QVAConfig i_config, SceneAdapter i_adapter)
    : AbstractBuffer(i_bufferFile, i_config, i_adapter)
{
    private string isOnline = QVAConfig.ANALYTICS_EVENT_PAYLOAD_VALUE__CLIENT_ONLINE;

    public override void Send(Event anEvent)
    {
        EventUtils.AddEventCreateClientTimestampToPayload(anEvent);
        EventUtils.AddOnlineStatusToPayload(anEvent, isOnline);
        Add(anEvent);
        WriteToFile();
        SendFirstInQueue();
    }

    public override void Persist() => WriteToFile();

    public override void KickQueue() => SendFirstInQueue();

    public override void DestroyBuffer() { }

    protected override void OnSuccess()
    {
        isOnline = QVAConfig.ANALYTICS_EVENT_PAYLOAD_VALUE__CLIENT_ONLINE;
        RemoveHead();
        IsInProgress = false;
        WriteToFile();
        SendFirstInQueue();
    }

    protected override void OnFailure()
    {
        isOnline = QVAConfig.ANALYTICS_EVENT_PAYLOAD_VALUE__CLIENT_OFFLINE;
        MarkHeadAsOffline();
        IsInProgress = false;
    }
}
