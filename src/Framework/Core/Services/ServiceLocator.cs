using System.Reflection;

namespace Quorvel.Framework;

/// <summary>
/// Holds every service under its interface. Services come in batches; each is given its dependencies, then woken and
/// started completely before the next one. A service that fails on the way is logged and left out. Main thread only.
/// </summary>
public sealed class ServiceLocator
{
    private static readonly LogWriter logger = QVLogger.GetLogWriter<ServiceLocator>();
    private static ServiceLocator? _instance;

    private readonly OrderedDictionary<Type, ServiceDecorator> serviceDict = [];
    private readonly OrderedDictionary<Type, List<Action<IService>>> serviceLoadActionDict = [];
    private readonly List<Type> wipServices = [];
    private readonly Dictionary<Type, IService> availableServices = [];

    private ServiceLocator() { }

    public static ServiceLocator Instance => _instance ??= new ServiceLocator();

    /// <summary>All services, in the order of their start.</summary>
    public IEnumerable<IService> Services => serviceDict.Values.Select(static service => service.getOriginalService());

    /// <param name="services">Interface and service, in the order of starting; dependencies are started before their users.</param>
    /// <param name="loadPostCallback">Judges the result; without it the batch counts as loaded.</param>
    public bool LoadServices(OrderedDictionary<Type, IService> services, Func<bool>? loadPostCallback = null)
    {
        foreach (var (type, service) in services)
            availableServices.Add(type, service);
        foreach (var (type, service) in services)
        {
            if (!typeof(IService).IsAssignableFrom(type) || !type.IsInstanceOfType(service))
            {
                throw QVExceptionHelper.CreateException(QVCoreErrors.SERVICE_DECLARATION_ERROR,
                    "Invalid interface declared for Service, {0} ({1})", $"{service}", service.GetType().FullName!);
            }
            if (!HasService(type))
                InitService(type, service);
        }
        var result = loadPostCallback?.Invoke() ?? true;
        logger.Info("Loading services " + (result ? "completed successfully!" : "failed!"));
        RunServiceAsyncCallbacks();
        return result;
    }

    public IService GetService(Type? type)
    {
        if (HasService(type))
            return serviceDict[type!].getOriginalService();
        var error = QVExceptionHelper.CreateException(
            QVCoreErrors.SERVICE_NOT_INITIALIZED_OR_NOT_FOUND, type, type?.FullName ?? "UNKNOWN");
        logger.Critical(error.Message);
        throw error;
    }

    public T GetService<T>() where T : IService => (T)GetService(typeof(T));

    public bool HasService(Type? type) => type != null && serviceDict.ContainsKey(type);

    public bool HasService<T>() where T : IService => HasService(typeof(T));

    public bool IsServiceStarted(Type type) =>
        serviceDict.TryGetValue(type, out var service) && service.Status is null or EnumServiceStatus.STARTED;

    public EnumServiceStatus GetServiceStatus(Type type)
    {
        if (!serviceDict.TryGetValue(type, out var service))
            return EnumServiceStatus.NOT_STARTED;
        if (service.Status is { } status)
            return status;
        logger.Critical("Trying to check status of a service which is implemented with Service API V1 from a V2 API method. "
            + "\"ServiceLocator.Instance.GetServiceStatus(Type)\" method only works with services implemnented V2. "
            + "Please update your service implementation.");
        return EnumServiceStatus.NOT_STARTED;
    }

    /// <summary>Calls back with the service, at once when it is started, otherwise at the end of the batch that starts it.</summary>
    public void GetServiceAsync<T>(Action<T> callback) where T : IService
    {
        if (IsServiceStarted(typeof(T)))
        {
            callback(GetService<T>());
            return;
        }
        if (!serviceLoadActionDict.TryGetValue(typeof(T), out var callbacks))
            serviceLoadActionDict[typeof(T)] = callbacks = [];
        callbacks.Add(service => callback((T)service));
    }

    /// <summary>Ends the services in the order of their start.</summary>
    public void Destroy()
    {
        foreach (var service in serviceDict.Values)
            service.Destroy();
        availableServices.Clear();
    }

    /// <summary>Forgets all services without ending them.</summary>
    internal static void Reset() => _instance = null;

    private void InitService(Type type, IService service)
    {
        wipServices.Add(type);
        foreach (var field in service.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
        {
            if (field.GetCustomAttribute<ServiceDependencyAttribute>() is { } mark)
                Inject(service, field, mark.Dependency);
        }
        BootService(type, service);
        wipServices.Remove(type);
    }

    private void Inject(IService service, FieldInfo field, Type dependency)
    {
        if (wipServices.Contains(dependency))
        {
            throw QVExceptionHelper.CreateException(QVCoreErrors.SERVICE_CIRCULAR_DEPENDENCY_ERROR,
                "Circular dependency found between {0} and {1}", $"{service}", dependency.Name);
        }
        if (!HasService(dependency))
        {
            if (!availableServices.TryGetValue(dependency, out var waiting))
            {
                throw QVExceptionHelper.CreateException(
                    QVCoreErrors.SERVICE_DEPENDENCY_NOT_INITIALIZED_OR_NOT_FOUND, service.GetType(), dependency.FullName!);
            }
            InitService(dependency, waiting);
        }
        var found = GetService(dependency);
        field.SetValue(service, found);
        logger.Info($"Injecting service \"{found.GetType().FullName}\" as dependency to \"{service.GetType().FullName}\"");
    }

    private void BootService(Type type, IService service)
    {
        var decorator = new ServiceDecorator(service);
        try
        {
            decorator.Awake();
            logger.Info($"Service \"{type.FullName}\" is awake!");
            decorator.Start();
            logger.Info($"Service \"{type.FullName}\" is started!");
        }
        catch (Exception exception)
        {
            logger.Critical($"Unable to initialize service {service.GetType()}. ex: {exception}");
            return;
        }
        serviceDict.TryAdd(type, decorator);
    }

    private void RunServiceAsyncCallbacks()
    {
        foreach (var (type, callbacks) in serviceLoadActionDict.ToArray())
        {
            if (!IsServiceStarted(type))
                continue;
            var waiting = callbacks.ToArray();
            callbacks.Clear();
            foreach (var callback in waiting)
            {
                try
                {
                    callback(GetService(type));
                }
                catch (Exception exception)
                {
                    logger.Critical($"Executing a callback for non-loaded yet services throws an exception: {exception}");
                }
            }
        }
    }
}
