namespace Quorvel.Framework;

/// <summary>Tells services, which are no part of the scene, when the window is minimised and when it comes back.</summary>
public sealed class ApplicationPauseNotifier : Behaviour
{
    /// <summary>True when the pause begins, false when it ends.</summary>
    public event Action<bool>? OnApplicationPauseStatus;

    protected override void OnPause(bool paused) => OnApplicationPauseStatus?.Invoke(paused);
}
