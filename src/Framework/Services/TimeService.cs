namespace Quorvel.Framework;

/// <summary>The time server's reply. It is not signed.</summary>
public sealed class GetUTCTimeAPIResponse : QVRESTBaseResponse
{
    public override string CreateValidationString(string i_sharedS) => "";
}

/// <summary>
/// The game's clocks: the server's time, which no player can set, and the frame time that the game's timers count with.
/// The server is asked on request; a question that fails is asked again.
/// </summary>
public sealed class TimeService
{
    private const float TimeoutSeconds = 15;
    private const float RetrySeconds = 30;

    /// <summary>The start of 2026: no server that this program asks can have an earlier time.</summary>
    private const long EarliestOfServers = 1_767_225_600;

    private readonly ICoroutineController coroutineController = new CoroutineContollerImpl();
    private readonly IHttpAdapter httpAdapter;
    private readonly string SERVER_URL;
    private readonly long earliest;
    private readonly TimerClock scaledTime = new();
    private long timeDifference;
    private bool isFetching;
    private bool hasPaused;
    private Routine? currentCoroutine;

    public TimeService(Backend backend)
    {
        httpAdapter = new HttpAdapterDownloadImpl(coroutineController, TimeoutSeconds, backend.Client);
        SERVER_URL = backend.AddressOf("time");
        // The stand-in tells this computer's time, whose clock may have stopped years ago.
        earliest = backend.HasServer("time") ? EarliestOfServers : 1;
        SceneAttachment.AddPauseListener(paused => hasPaused |= paused);
    }

    /// <summary>Raised with false when a fetch starts and with true when it brings the time, before the other events.</summary>
    public event Action<bool>? OnServerTimeKnown;

    public event EventHandler? OnServerTimeFetched;

    public event EventHandler? OnServerTimeFetchFailed;

    /// <summary>
    /// Seconds since 1970. The computer's own time until the server has answered; then the difference learned last holds.
    /// </summary>
    public long ServerTime => TimeUtils.GetEpochTimestamp() + timeDifference;

    /// <summary>How the last finished fetch ended.</summary>
    public bool IsConnected { get; private set; }

    /// <summary>For timers that no <see cref="InternalTimeScale"/> speeds up.</summary>
    public TimerClock FrameTime { get; } = new();

    /// <summary>What the other timers of the game count in this frame.</summary>
    public float DeltaTime => scaledTime.DeltaTime;

    public float UnscaledDeltaTime => Time.UnscaledDeltaTime * InternalTimeScale;

    public float TimeScale
    {
        get => Time.Scale;
        set => Time.Scale = value;
    }

    /// <summary>Speeds up the timers that go by this service, and nothing else.</summary>
    public float InternalTimeScale
    {
        get => scaledTime.Scale;
        set => scaledTime.Scale = value;
    }

    /// <summary>See <see cref="TimerClock.CountUp"/>.</summary>
    public bool CountUp(ref float timer) => scaledTime.CountUp(ref timer);

    /// <summary>See <see cref="TimerClock.CountDown"/>.</summary>
    public bool CountDown(ref float timer) => scaledTime.CountDown(ref timer);

    /// <summary>Asks the server. While a question is on its way, callers share its answer.</summary>
    public void FetchServerTime()
    {
        if (isFetching)
            return;
        currentCoroutine?.Stop();
        currentCoroutine = null;
        isFetching = true;
        hasPaused = false;
        OnServerTimeKnown?.Invoke(false);
        httpAdapter.Get(SERVER_URL, OnResponse);
    }

    private void OnResponse(string text, HttpError error, byte[]? bytes, string? errorPayload, IReadOnlyDictionary<string, string>? headers)
    {
        isFetching = false;
        // An answer from before the pause says nothing of the present.
        if (hasPaused)
        {
            FetchServerTime();
            return;
        }
        var response = error == HttpError.None ? QVRESTUtils.Read<GetUTCTimeAPIResponse>(text) : null;
        IsConnected = response != null && IsDate(response.ResponseTimestamp);
        if (!IsConnected)
        {
            // First, so that a listener that asks again at once replaces this retry.
            currentCoroutine = coroutineController.Start(Retry());
            OnServerTimeFetchFailed?.Invoke(this, EventArgs.Empty);
            return;
        }
        timeDifference = response!.ResponseTimestamp - TimeUtils.GetEpochTimestamp();
        OnServerTimeKnown?.Invoke(true);
        OnServerTimeFetched?.Invoke(this, EventArgs.Empty);
    }

    /// <summary>A reply without a time reads as 0, and a proxy's page may hold anything; neither may move the game's clock.</summary>
    private bool IsDate(long seconds) => seconds >= earliest && seconds <= DateTimeOffset.MaxValue.ToUnixTimeSeconds();

    private IEnumerator<Wait?> Retry()
    {
        yield return Wait.Seconds(RetrySeconds);
        FetchServerTime();
    }
}
