namespace Quorvel.Framework;

/// <summary>What the game tells the framework at its start.</summary>
public sealed class QVAppConfig
{
    public string QVAppID { get; init; } = "";

    /// <summary>Without one it is <see cref="QVMode.PRODUCTION"/>.</summary>
    public QVMode? Mode { get; init; }

    /// <summary>Told about the A/B test that the player takes part in. All four are needed.</summary>
    public ABTestService.RegisterSuccessCallback? OnABTestRegisterSuccessCallback { get; init; }

    public ABTestService.RegisterErrorCallback? OnABTestRegisterFailCallback { get; init; }

    public ABTestService.ExitTestCallback? OnABTestExitTestCallback { get; init; }

    public ABTestService.ABTestBootFlowCompletedCallback? OnABTestBootFlowCompletedCallback { get; init; }

    /// <summary>Wipes the game's own data when the player asks for it.</summary>
    public ComplianceServiceConsts.DeleteDataFromDevice? OnDeleteDataFromDeviceCallback { get; init; }

    /// <summary>False: the settings are also kept in the storage that is on trial.</summary>
    public bool SkipUsingFutureDatabaseAdapters { get; init; } = true;

    /// <summary>Name of a culture to force on all threads, or "invariant".</summary>
    public string? ForceCultureThreadInfo { get; init; }

    public bool Validate() => QVAppID != "";
}
