using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>The framework's services as the game uses them, and the start of the framework.</summary>
public static class AppServices
{
    private static Action? callback;

    public static IPersistencyService DB => Get<IPersistencyService>();

    public static IUserService User => Get<IUserService>();

    public static IAnalyticsService Analytics => Get<IAnalyticsService>();

    public static IComplianceService GDPR => Get<IComplianceService>();

    public static TutorialService Tutorial => Get<TutorialService>();

    public static IAudioService Audio => Get<IAudioService>();

    public static IFacebook Facebook => Get<IFacebook>();

    public static INotification NotificationService => Get<INotification>();

    public static IFirebaseService Firebase => Get<IFirebaseService>();

    /// <summary>Starts the framework; the continuation runs once the game's own services are loaded too.</summary>
    public static void Initialize(Action continuation)
    {
        callback = continuation;
        Backend.Current.StandIn.Get<StandInCompliance>().Deliver = LetterDialog.Show;
        EventDispatcher.AddEventListener(CoreAppConsts.QVEvent.QVAPP_INIT_COMPLETE, InitQVAppCallback, dispatchOnce: true);
        QVApp.Init(new QVAppConfig
        {
            QVAppID = ContextInitializer.ApplicationId,
            OnABTestRegisterSuccessCallback = OnABRegisterSuccess,
            OnABTestRegisterFailCallback = OnABRegisterFail,
            OnABTestExitTestCallback = OnABExitTest,
            OnABTestBootFlowCompletedCallback = OnABTestBootFlowCompleted,
            OnDeleteDataFromDeviceCallback = DeleteDataFromDevice,
        });
    }

    public static void InitQVAppCallback(string eventType, IReadOnlyDictionary<string, object?>? payload)
    {
        ContextInitializer.Initialize();
        ServiceLocator.Instance.LoadServices(new OrderedDictionary<Type, IService>
        {
            [typeof(IFacebook)] = new FacebookAdapterService(new LocalSocialSdk(AccountDialog.Show),
                FacebookAdapterService.PUBLIC_PROFILE_PERMISSION, FacebookAdapterService.USER_FRIENDS_PERMISSION),
            [typeof(IRododurididSDKService)] = new RododurididSDKService(),
            [typeof(IOFACIntegrationService)] = new OFACIntegrationService(),
            [typeof(TutorialService)] = new TutorialService(new SQLiteTutorialPersistency()),
            [typeof(INotification)] = new NotificationProvider(),
            [typeof(IAudioService)] = new AudioService(),
            [typeof(IFirebaseService)] = new FirebaseService(ErrorReporting.CrashReporter),
        });
        Facebook.Initialize();
        var next = callback;
        callback = null;
        next?.Invoke();
    }

    // The game has no tests of its own yet, but the framework does not start without somebody to tell.
    private static void OnABRegisterSuccess(ABTestInstanceData testInstanceData) { }

    private static void OnABRegisterFail(int errorCode, string errorMessage) { }

    private static void OnABExitTest(string testKey, string? extraPayload) { }

    private static void OnABTestBootFlowCompleted() { }

    private static T Get<T>() where T : IService => ServiceLocator.Instance.GetService<T>();

    /// <summary>The player wants to be forgotten: no later save may bring anything back.</summary>
    /// <param name="onDeleted">Called as soon as everything is gone. Until then the player is told and can try again.</param>
    internal static void DeleteDataFromDevice(Action onDeleted)
    {
        GameServices.Data.DisablePersistency = true;
        if (DeviceData.Delete(Constants.App.DB_NAME + "*", "Snapshot*"))
        {
            onDeleted();
            return;
        }
        PlainDialog.Show(
            "Not all deleted",
            $"Some of your data could not be deleted. Perhaps another program is using it:\n{App.PersistentDataPath}",
            ("Try again", () => DeleteDataFromDevice(onDeleted)),
            ("Quit", App.Quit));
    }
}
