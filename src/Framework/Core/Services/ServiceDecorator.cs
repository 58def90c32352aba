namespace Quorvel.Framework;

/// <summary>Takes a service through its life and keeps its status on the way.</summary>
internal sealed class ServiceDecorator(IService serviceToDecorate) : IService
{
    private readonly AbstractService? serviceAsAbstractService = serviceToDecorate as AbstractService;

    /// <summary>Nothing for a service that keeps no status.</summary>
    public EnumServiceStatus? Status => serviceAsAbstractService?.Status;

    public void Awake()
    {
        serviceAsAbstractService?.preAwake();
        serviceToDecorate.Awake();
        serviceAsAbstractService?.postAwake();
    }

    public void Start()
    {
        serviceAsAbstractService?.preStart();
        serviceToDecorate.Start();
        serviceAsAbstractService?.postStart();
    }

    public void Destroy()
    {
        serviceAsAbstractService?.preDestroy();
        serviceToDecorate.Destroy();
        serviceAsAbstractService?.postDestroy();
    }

    public IService getOriginalService() => serviceToDecorate;
}
