namespace Quorvel.Framework;

public enum FirebaseEventType { Initialized, InitializationError }

public abstract record FirebaseEvent(FirebaseEventType EventType);

public sealed record FirebaseInitializedEvent(ICrashReporter App) : FirebaseEvent(FirebaseEventType.Initialized);

public sealed record FirebaseInitializationErrorEvent(string DependencyStatus) : FirebaseEvent(FirebaseEventType.InitializationError);

/// <summary>Starts the crash reporter and announces how that went.</summary>
public interface IFirebaseService : IService, IListenable<FirebaseEventType>
{
    /// <summary>None until the reporter has said that it can work.</summary>
    ICrashReporter? FirebaseApp { get; }
}

public sealed class FirebaseService(ICrashReporter crashReporter) : AbstractService, IFirebaseService
{
    private readonly EventBroadcaster<FirebaseEventType> _broadcaster = new();

    public ICrashReporter? FirebaseApp { get; private set; }

    public EventBroadcaster<FirebaseEventType> Broadcaster => _broadcaster;

    public override void Start() =>
        crashReporter.CheckDependencies(status => MainThread.Post(() => OnChecked(status)));

    private void OnChecked(CrashReporterStatus status)
    {
        if (status == CrashReporterStatus.Available)
        {
            FirebaseApp = crashReporter;
            _broadcaster.FireListeners(FirebaseEventType.Initialized, new FirebaseInitializedEvent(crashReporter));
            return;
        }
        logger.Critical($"Could not resolve all Firebase dependencies: {status}");
        _broadcaster.FireListeners(FirebaseEventType.InitializationError, new FirebaseInitializationErrorEvent($"{status}"));
    }
}
