namespace Quorvel.Framework;

/// <summary>
/// Base of the framework's services: a status, a log writer and checked settings. Override the steps that do something;
/// what a service needs from others stands in fields marked with <see cref="ServiceDependencyAttribute"/>.
/// </summary>
public abstract class AbstractService : IService
{
    private readonly ISubContextDef? contextDef;

    /// <summary>There from the moment the service wakes.</summary>
    protected LogWriter logger = null!;

    /// <param name="contextDef">The settings to check before the service wakes.</param>
    /// <param name="errorMap">Texts of the service's own error codes.</param>
    protected AbstractService(ISubContextDef? contextDef = null, IReadOnlyDictionary<int, string>? errorMap = null)
    {
        this.contextDef = contextDef;
        if (errorMap is { Count: > 0 })
            QVErrorRepository.RegisterError(errorMap);
    }

    public EnumServiceStatus Status { get; protected set; }

    public virtual void Awake() { }

    public virtual void Start() { }

    public virtual void Destroy() { }

    internal void preAwake()
    {
        Status = EnumServiceStatus.AWAKING;
        logger = QVLogger.GetLogWriter(GetType());
        initSubContextDef();
    }

    internal void postAwake() => Status = EnumServiceStatus.AWAKE;

    internal void preStart() => Status = EnumServiceStatus.STARTING;

    internal void postStart() => Status = EnumServiceStatus.STARTED;

    internal void preDestroy() => Status = EnumServiceStatus.DESTROYING;

    internal void postDestroy() => Status = EnumServiceStatus.DESTROYED;

    private void initSubContextDef()
    {
        if (contextDef == null)
            return;
        contextDef.Init();
        if (!contextDef.Validate(out var reason))
            throw QVExceptionHelper.CreateException(QVCoreErrors.SDK_SUB_CONTEXT_CANNOT_BE_VALIDATED, GetType(), reason);
    }
}
