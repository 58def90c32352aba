using System.Globalization;
using System.Runtime.CompilerServices;

namespace Quorvel.Framework;

/// <summary>
/// The application object. It starts the framework once, in two halves: the core services, then, as soon as the privacy
/// checks are through, the rest and the event "qvapp-init-complete". Afterwards it knows what application this is.
/// </summary>
public static class QVApp
{
    private static readonly LogWriter logger = QVLogger.GetLogWriter("QVApp");
    private static QVAppConfig? config;
    private static bool ctxInitialized;
    private static bool flagGDPRCompletedEventReceived;
    private static bool flagQVAppCoreInitCompletedEventReceived;
    private static bool flagVersionTrackerEnabled;
    private static bool skipUsingFutureDatabaseAdapters;

    /// <summary>True once the whole start is through.</summary>
    public static bool Initialized { get; private set; }

    public static string? AppID => Read<string?>(CoreAppConsts.Context.KEY__QV_APP_ID, null);

    public static QVPlatform Platform => Read(CoreAppConsts.Context.KEY__PLATFORM, QVPlatform.UNKNOWN);

    public static string? PlatformStr => Read<string?>(CoreAppConsts.Context.KEY__PLATFORM_STR, null);

    public static QVEnvironment Environment => Read(CoreAppConsts.Context.KEY__ENVIRONMENT, QVEnvironment.UNKNWON);

    public static string? EnvironmentStr => Read<string?>(CoreAppConsts.Context.KEY__ENVIRONMENT_STR, null);

    public static QVMode RunMode => Read(CoreAppConsts.Context.KEY__APP_RUN_MODE, QVMode.DEBUG);

    public static string? BundleID => Read<string?>(CoreAppConsts.Context.KEY__BUNDLE_ID, null);

    public static string? AppVersion => Read<string?>(CoreAppConsts.Context.KEY__BUNDLE_VERSION, null);

    public static int AppBuildNumber => Read(CoreAppConsts.Context.KEY__BUNDLE_BUILD_NUMBER, -1);

    /// <summary>Starts the framework. The context "AnalyticsService" must exist already.</summary>
    public static void Init(QVAppConfig? config)
    {
        if (Initialized)
        {
            logger.Log(LogLevel.Custom, "Quorvel Core App already initialized, skipping init this request!!!", QVLogger.COLOR__GREEN);
            return;
        }
        logger.Log(LogLevel.Custom, "Starting initialization Quorvel Core App =================================================", QVLogger.COLOR__GREEN);
        OrFail(() => StartCore(config));
    }

    /// <summary>Puts the whole framework back to its beginning, so that one process can start it several times.</summary>
    public static void Reset()
    {
        Initialized = ctxInitialized = false;
        flagGDPRCompletedEventReceived = flagQVAppCoreInitCompletedEventReceived = false;
        config = null;
        ServiceLocator.Reset();
        EventDispatcher.Reset();
        QVErrorRepository.Reset();
        Context.Destroy();
        ErrorReporting.Reset();
        Backend.Reset();
        SqliteDatabase.CloseAll();
        PerRun.End();
    }

    private static void StartCore(QVAppConfig? config)
    {
        QVApp.config = config;
        updateThreadCultureInfo(config?.ForceCultureThreadInfo);
        logger.Info("Starting QVErrorRepository...");
        QVErrorRepository.Start();
        // Before any service is loaded: the compliance service may be through while it starts.
        EventDispatcher.AddEventListener(ComplianceServiceConsts.Event.BOOT_COMPLETE, onGDPRServiceBootCompleteEventHandler, dispatchOnce: true);
        if (config == null || !config.Validate())
            throw QVExceptionHelper.CreateException(QVCoreErrors.SDK_NOT_CONFIGURED_PROPERLY_TO_RUN, typeof(QVApp), typeof(QVApp).FullName!);

        logger.Info("Creating CoreApp context.");
        CoreAppContextInitializer.Run(config);
        var context = Context.GetInstance();
        flagVersionTrackerEnabled =
            bool.TryParse(context.GetData(CoreAppConsts.Context.NAME, CoreAppConsts.Context.KEY__VERSION_TRACKING_ENABLED, ""), out var isOn) && isOn;
        skipUsingFutureDatabaseAdapters =
            !bool.TryParse($"{context.GetData(CoreAppConsts.Context.NAME, CoreAppConsts.Context.KEY__SKIP_USING_DATABASE_FUTURE_ADAPTERS)}", out var skips) || skips;
        logger.Debug($"SkipUsingFutureDatabaseAdapters: {skipUsingFutureDatabaseAdapters}");
        ctxInitialized = context.HasContext(CoreAppConsts.Context.NAME) && context.HasContext(CoreSDKContextUpdater.CONTEXT_NAME);
        logger.Info("Updating necessary Core SDK contexts.");
        CoreSDKContextUpdater.Run();

        logger.Info($"Starting core frameworks... [{ctxInitialized}]");
        var services = CreateCoreServices(config);
        ServiceLocator.Instance.LoadServices(services);
        if (services.Keys.FirstOrDefault(static type => !ServiceLocator.Instance.IsServiceStarted(type)) is { } missing)
            throw QVExceptionHelper.CreateException(QVCoreErrors.SERVICE_NOT_INITIALIZED_OR_NOT_FOUND, typeof(QVApp), missing.FullName!);

        logger.Log(LogLevel.Custom, "Waiting for Compliance boot event...", QVLogger.COLOR__YELLOW);
        flagQVAppCoreInitCompletedEventReceived = true;
        checkAndContinueInitIfFlasgAreOK();
    }

    /// <summary>The order is the order of starting.</summary>
    private static OrderedDictionary<Type, IService> CreateCoreServices(QVAppConfig config) => new()
    {
        [typeof(IPersistencyService)] = skipUsingFutureDatabaseAdapters
            ? new PersistencyService(new PreferencesAdapter())
            : new PersistencyService(new PreferencesAdapter(), new SqlitePrefsAdapterFuture()),
        [typeof(IUserService)] = new UserService(),
        [typeof(IAnalyticsService)] = new AnalyticsService(),
        [typeof(IIDService)] = new IDService(),
        [typeof(IComplianceService)] = new ComplianceService(config.OnDeleteDataFromDeviceCallback),
        [typeof(ITaskSchedulerService)] = new TaskSchedulerService(),
    };

    private static void onGDPRServiceBootCompleteEventHandler(string eventType, IReadOnlyDictionary<string, object?>? payload)
    {
        flagGDPRCompletedEventReceived = true;
        OrFail(checkAndContinueInitIfFlasgAreOK);
    }

    private static void checkAndContinueInitIfFlasgAreOK()
    {
        if (flagGDPRCompletedEventReceived && flagQVAppCoreInitCompletedEventReceived)
            continueAfterCoreInit();
    }

    private static void continueAfterCoreInit()
    {
        logger.Log(LogLevel.Custom, "GDPR boot complete event received... continuing to initialize the Quorvel Core App...", QVLogger.COLOR__YELLOW);
        if (flagVersionTrackerEnabled)
        {
            QVAppVersionTracker.Init();
            QVAppVersionTracker.Track();
        }
        ServiceLocator.Instance.LoadServices(new OrderedDictionary<Type, IService>
        {
            [typeof(IABTestService)] = new ABTestService(config!.OnABTestRegisterSuccessCallback, config.OnABTestRegisterFailCallback,
                config.OnABTestExitTestCallback, config.OnABTestBootFlowCompletedCallback),
        });
        Initialized = true;
        logger.Log(LogLevel.Custom, "Starting initialization Quorvel Core App ended successfully! =============================", QVLogger.COLOR__GREEN);
        EventDispatcher.DispatchEvent(CoreAppConsts.QVEvent.QVAPP_INIT_COMPLETE);
    }

    /// <summary>An error on the way would leave the player before an empty window, so it is shown before it goes on to the caller.</summary>
    private static void OrFail(Action step)
    {
        try
        {
            step();
        }
        catch (Exception exception)
        {
            logger.Critical($"The application cannot start: {exception}");
            StartErrorScreen.Show(exception.Message);
            throw;
        }
    }

    private static void updateThreadCultureInfo(string? name)
    {
        if (string.IsNullOrEmpty(name))
            return;
        logger.Debug($"Current Culture = {CultureInfo.CurrentCulture}");
        var invariant = name.Equals("invariant", StringComparison.OrdinalIgnoreCase);
        logger.Debug("Culture info overwriting for current thread" + (invariant ? " to Invariant" : $": {name}"));
        var culture = invariant ? CultureInfo.InvariantCulture : CultureInfo.GetCultureInfo(name);
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.DefaultThreadCurrentUICulture = culture;
        CultureInfo.CurrentCulture = CultureInfo.CurrentUICulture = culture;
        logger.Debug($"Current Culture After Modification = {culture.DisplayName}");
    }

    private static T Read<T>(string key, T whenAbsent, [CallerArgumentExpression(nameof(key))] string keyName = "")
    {
        if (!ctxInitialized)
            throw QVExceptionHelper.CreateException(QVCoreErrors.SERVICE_PARAMETERS_ARE_NOT_SET_IN_CONTEXT, typeof(QVApp), keyName);
        return Context.GetInstance().GetData(CoreAppConsts.Context.NAME, key, whenAbsent);
    }
}
