namespace Quorvel.Framework;

/// <summary>What the game tells the framework at its start.</summary>
public sealed class QVAppConfig
{
    public string QVAppID { get; init; } = "";

    /// <summary>Without one it is <see cref="QVMode.PRODUCTION"/>.</summary>
    public QVMode? Mode { get; init; }

    /// <summary>Wipes the game's own data when the player asks for it.</summary>
    public Action? OnDeleteDataFromDeviceCallback { get; init; }

    /// <summary>Name of a culture to force on all threads, or "invariant".</summary>
    public string? ForceCultureThreadInfo { get; init; }

    public bool Validate() => QVAppID != "";
}
