namespace Quorvel.Framework;

/// <param name="IsSandbox">What is told is a trial and counts for nothing.</param>
public sealed record AttributionConfig(string AppToken, bool IsSandbox, LogLevel LogLevel)
{
    public required Action SessionSucceeded { get; init; }

    public required Action SessionFailed { get; init; }

    public required Action EventSucceeded { get; init; }

    public required Action EventFailed { get; init; }
}

/// <param name="Revenue">Null for an event that brings no money.</param>
public sealed record AttributionEvent(string Token, double? Revenue = null, string? Currency = null);

/// <summary>
/// The service that finds out which advertisement has brought a player. It calls back on the main thread, never inside the
/// call that causes it.
/// </summary>
public interface IAttributionSdk
{
    /// <summary>By which the service knows this installation.</summary>
    string? AttributionId { get; }

    /// <summary>The player's choice, kept over restarts.</summary>
    bool IsEnabled { get; set; }

    void Start(AttributionConfig config);

    void TrackEvent(AttributionEvent told);
}

/// <summary>Desktop games are found without advertisements: everything works, and nobody is told anything.</summary>
public sealed class LocalAttributionSdk : IAttributionSdk
{
    private const string IdKey = "attribution_id";
    private const string DisabledKey = "attribution_disabled";

    private AttributionConfig? config;

    public string? AttributionId => Preferences.GetString(IdKey);

    public bool IsEnabled
    {
        get => Preferences.GetInt(DisabledKey) == 0;
        set => Preferences.SetInt(DisabledKey, value ? 0 : 1);
    }

    public void Start(AttributionConfig config)
    {
        this.config = config;
        if (!IsEnabled)
            return;
        if (!Preferences.Has(IdKey))
            Preferences.SetString(IdKey, Guid.NewGuid().ToString("N"));
        MainThread.Post(config.SessionSucceeded);
    }

    public void TrackEvent(AttributionEvent told)
    {
        if (config != null && IsEnabled)
            MainThread.Post(config.EventSucceeded);
    }
}
