namespace Quorvel.Framework;

/// <summary>Takes a service through its life and keeps its status on the way.</summary>
internal sealed class ServiceDecorator(IService serviceToDecorate) : IService
{
    private readonly AbstractService? serviceAsAbstractService = serviceToDecorate as AbstractService;

    public IService OriginalService => serviceToDecorate;

    /// <summary>Nothing for a service that keeps no status.</summary>
    public EnumServiceStatus? Status => serviceAsAbstractService?.Status;

    public void Awake()
    {
        serviceAsAbstractService?.PreAwake();
        serviceToDecorate.Awake();
        SetStatus(EnumServiceStatus.AWAKE);
    }

    public void Start()
    {
        SetStatus(EnumServiceStatus.STARTING);
        serviceToDecorate.Start();
        SetStatus(EnumServiceStatus.STARTED);
    }

    public void Destroy()
    {
        SetStatus(EnumServiceStatus.DESTROYING);
        serviceToDecorate.Destroy();
        SetStatus(EnumServiceStatus.DESTROYED);
    }

    private void SetStatus(EnumServiceStatus status)
    {
        if (serviceAsAbstractService != null)
            serviceAsAbstractService.Status = status;
    }
}
