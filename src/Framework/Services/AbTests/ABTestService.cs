using static Quorvel.Framework.ABTestServiceConsts;

namespace Quorvel.Framework;

/// <summary>
/// At its start the service asks the server for a test, or whether the player's test still runs. However that goes, it ends in
/// one of the Finish… operations. Events of a player in a test carry its key and variant.
/// </summary>
public sealed class ABTestService : AbstractService, IABTestService
{
    private const long RegisterTimeLimit = 12 * 60 * 60;
    private const float Timeout = 15;

    private readonly RegisterSuccessCallback onRegisterSuccessExternalHandler;
    private readonly RegisterErrorCallback onRegisterErrorExternalHandler;
    private readonly ExitTestCallback onExitTestExternalHandler;
    private readonly ABTestBootFlowCompletedCallback onABTestBootFlowCompletedExternalHandler;
    private readonly Dictionary<string, ITestImpl> testImplMap = [];
    private ABTestUserData abTestUserData = null!;
    private IABTestAPIAdapter adapter = null!;
    private bool isABTestLoading;
    private bool isABTestLoaded;

    [ServiceDependency(typeof(IPersistencyService))]
    private readonly IPersistencyService persistenceService = null!;

    [ServiceDependency(typeof(IUserService))]
    private readonly IUserService userService = null!;

    [ServiceDependency(typeof(IAnalyticsService))]
    private readonly IAnalyticsService analyticsService = null!;

    public ABTestService(RegisterSuccessCallback? i_onRegisterSuccessCallback, RegisterErrorCallback? i_onRegisterErrorCallback,
        ExitTestCallback? i_onExitTestCallback, ABTestBootFlowCompletedCallback? i_onABTestBootFlowCompletedCallback)
        : base(new ABTestServiceContextDef())
    {
        onRegisterSuccessExternalHandler = i_onRegisterSuccessCallback ?? throw Unset();
        onRegisterErrorExternalHandler = i_onRegisterErrorCallback ?? throw Unset();
        onExitTestExternalHandler = i_onExitTestCallback ?? throw Unset();
        onABTestBootFlowCompletedExternalHandler = i_onABTestBootFlowCompletedCallback ?? throw Unset();

        static Exception Unset() => QVExceptionHelper.CreateException(
            QVCoreErrors.SDK_NOT_CONFIGURED_PROPERLY_TO_RUN, typeof(QVApp), typeof(ABTestService).FullName!);
    }

    public delegate void RegisterSuccessCallback(ABTestInstanceData i_testInstanceData);

    public delegate void RegisterErrorCallback(int i_errorCode, string i_errorMessage);

    public delegate void ExitTestCallback(string i_testKey, string? i_extraPayload);

    public delegate void ABTestBootFlowCompletedCallback();

    private ABTestInstanceData? Current => abTestUserData.currentInstance;

    private List<string> LeftByForce => abTestUserData.config.ForcedExitButNotNotifiedTestKeyList ??= [];

    private static EnumTestImplPolicy Policy => Setting(ABTestServiceContextDef.KEY__TEST_IMPLEMENTATION_POLICY, EnumTestImplPolicy.STRICT);

    public override void Awake()
    {
        if (Setting<IReadOnlyList<ITestImpl>?>(ABTestServiceContextDef.KEY__TEST_IMPLEMENTATIONS, null) is { } implementations)
        {
            foreach (var implementation in implementations)
                testImplMap[implementation.TestSlug] = implementation;
            logger.Info($"Read KEY__TEST_IMPLEMENTATIONS from context with {implementations.Count} implementations.");
        }
        adapter = new QuorvelABTestAPIAdapter(Setting(ABTestServiceContextDef.KEY__TIMEOUT, Timeout));
        abTestUserData = new ABTestUserData(persistenceService);
    }

    public override void Start()
    {
        isABTestLoading = true;
        if (Setting(ABTestServiceContextDef.KEY__FORCE_DISABLE, false))
        {
            logger.Info("AB test service forced to disable by the application...");
            FinishSilently();
            return;
        }
        if (Current is { } test)
        {
            logger.Info("User is already in an AB test, skipping AB Test service \"register\" API call. "
                + $"[TestKey:{test.TestKey} | VariantKey:{test.VariantKey}]");
            if (test.TestInstanceStatus == TestInstanceStatus.ACCEPTED)
                MarkEvents();
            adapter.GetTestStatus(new GetTestStatusRequest { UserID = userService.GetUserID(), TestKey = test.TestKey! }, OnTestStatus, OnTestStatusError);
            return;
        }
        var config = abTestUserData.config;
        var now = TimeUtils.GetEpochTimestamp();
        var rest = config.LastRegisterCalledTimestamp + Setting(ABTestServiceContextDef.KEY__REGISTER_TEST_CALL_TIME_LIMIT, RegisterTimeLimit) - now;
        if (config.LastRegisterCalledTimestamp != ABTestConfigData.NEVER && rest > 0)
        {
            logger.Info($"AB test register call is throttled (for another {rest} seconds)...");
            FinishSilently();
            return;
        }
        logger.Info($"User is not in an AB test, calling AB Test service \"register\" API call! [SDK Test Implementation policy: {Policy}]");
        var type = userService.IsFirstInstall() ? UserType.NEW_USER : UserType.EXISTING_USER;
        adapter.Register(new RegisterRequest { UserID = userService.GetUserID(), UserType = type }, OnRegistered, OnRegisterError);
        // Before any answer: a server in trouble is not asked by every start.
        config.LastRegisterCalledTimestamp = now;
        abTestUserData.SaveConfig();
    }

    public override void Destroy() => isABTestLoading = isABTestLoaded = false;

    public ABTestInstanceData? GetRegisteredTest() => Current;

    public bool IsInABTest() => !string.IsNullOrEmpty(Current?.TestKey);

    public bool IsABTestLoading() => isABTestLoading;

    public bool IsABTestLoaded() => isABTestLoaded;

    public bool ForceToExitCurrentTest()
    {
        logger.Info("Trying to force client to exit current test...");
        if (Current is not { TestKey: { } key })
            return true;
        logger.Info($"User found on test \"{key}\"");
        if (LeftByForce.Contains(key))
            return true;
        LeftByForce.Add(key);
        abTestUserData.SaveConfig();
        Notify(key, TestInstanceStatus.REJECTED, RejectReason.CLIENT_FORCED_TO_REJECT, (_, _) =>
        {
            logger.Info($"Server call for force exit current test test  \"{key}\" completed with success...");
            if (LeftByForce.Remove(key))
                abTestUserData.SaveConfig();
        }, (_, raw) => logger.Info($"Server call for force exit current test test  \"{key}\" completed with error... [{raw}]"));
        analyticsService.TrackEvent("abtest_forced_exit", new Dictionary<string, object?> { ["kelvane_id"] = userService.GetUserID(), ["test_key"] = key });
        UnmarkEvents();
        abTestUserData.MoveToHistory();
        return true;
    }

    private static T Setting<T>(string key, T whenAbsent) => Context.GetInstance().GetData(ABTestServiceContextDef.NAME, key, whenAbsent);

    private void OnRegistered(RegisterResponse response, string raw)
    {
        logger.Info($"Register API call returned SUCCESS. [{raw}]");
        if (response.TestData is not { TestKey: { Length: > 0 } key } test)
        {
            FinishWithError(ErrorCode.INVALID_JSON, RejectReason.INVALID_JSON);
        }
        else if (LeftByForce.Contains(key))
        {
            logger.Info("Client forced to exit registered test before, so sending REJECTED status");
            Reject(key, RejectReason.CLIENT_FORCED_TO_REJECT, ErrorCode.NO_CLIENT_TEST_INSTANCE_IMPL);
        }
        else if (Policy == EnumTestImplPolicy.STRICT && Implementation(test) == null)
        {
            Reject(key, RejectReason.NO_CLIENT_TEST_INSTANCE_IMPL, ErrorCode.NO_CLIENT_TEST_INSTANCE_IMPL);
        }
        else if (test.VariantData == null)
        {
            Reject(key, RejectReason.INVALID_VARIANT, ErrorCode.INVALID_VARIANT);
        }
        else
        {
            Enter(test, key);
        }
    }

    private void Enter(ABTestInstanceData test, string key)
    {
        var isAccepted = test.TestInstanceStatus == TestInstanceStatus.ACCEPTED;
        abTestUserData.Enter(test with
        {
            RegisterTimestamp = $"{TimeUtils.GetEpochTimestamp()}",
            RegisterAppVersion = QVApp.AppVersion,
            RegisterBuildNumber = $"{QVApp.AppBuildNumber}",
            TestInstanceStatus = isAccepted ? TestInstanceStatus.ACCEPTED : TestInstanceStatus.ASSIGNED,
        });
        if (isAccepted)
        {
            MarkEvents();
            FinishWithSuccess();
        }
        else
        {
            Notify(key, TestInstanceStatus.ACCEPTED, null, OnNotified, OnNotifyError);
        }
    }

    private void Reject(string key, string reason, int errorCode)
    {
        Notify(key, TestInstanceStatus.REJECTED, reason, OnNotified, OnNotifyError);
        FinishWithError(errorCode, reason);
    }

    private void OnRegisterError(ErrorResponse response, string? raw)
    {
        logger.Info($"Register API call returned ERROR. [{raw}]");
        FinishWithError(response.ErrorCode, response.ErrorMessage ?? "");
    }

    private void Notify(string key, string status, string? reason, InternalSuccessHandler<NotifyStatusResponse> onSuccess, InternalErrorHandler onError) =>
        adapter.NotifyStatus(new NotifyStatusRequest { UserID = userService.GetUserID(), TestKey = key, TestInstanceStatus = status, Reason = reason }, onSuccess, onError);

    private void OnNotified(NotifyStatusResponse response, string raw)
    {
        logger.Info($"NotifyStatus API call returned SUCCESS. [{raw}]");
        if (Current is { } test && response is { ResponseStatus: QVRESTConsts.PAYLOAD_KEY__RESPONSE_STATUS__SUCCESS, TestInstanceStatus: TestInstanceStatus.ACCEPTED }
            && response.TestKey == test.TestKey)
        {
            abTestUserData.Enter(test with { TestInstanceStatus = TestInstanceStatus.ACCEPTED });
            Implementation(test)?.RegisterSuccessHandler(Current);
            MarkEvents();
            FinishWithSuccess();
            return;
        }
        if (response is { TestInstanceStatus: TestInstanceStatus.REJECTED, TestKey: { } key } && LeftByForce.IndexOf(key) is >= 0 and var index)
        {
            logger.Info($"Force to exit successfully notified successfully, removing from ForcedExitButNotNotifiedTestKeyList.({index})");
            LeftByForce.RemoveAt(index);
            abTestUserData.SaveConfig();
        }
        if (!isABTestLoaded)
            FinishSilently();
    }

    private void OnNotifyError(ErrorResponse response, string? raw)
    {
        logger.Info($"NotifyStatus API call returned ERROR. [{raw}]");
        if (!isABTestLoaded)
            FinishSilently();
    }

    private void OnTestStatus(GetTestStatusResponse response, string raw)
    {
        logger.Info($"GetTestStatus API call returned SUCCESS. [{raw}]");
        // The game may have left it since it asked.
        if (Current is not { TestKey: { } key } test)
        {
            FinishSilently();
            return;
        }
        switch (response.TestStatus)
        {
            case TestStatus.PUBLISHED when test.TestInstanceStatus == TestInstanceStatus.ASSIGNED:
                Notify(key, TestInstanceStatus.ACCEPTED, null, OnNotified, OnNotifyError);
                break;
            case TestStatus.ABORTED or TestStatus.USERS_RELEASED:
                logger.Info($"Test this user currently in changed status to {response.TestStatus}. So releasing user \"{userService.GetUserID()}\" from test \"{key}\"");
                UnmarkEvents();
                abTestUserData.MoveToHistory();
                FinishWithExit(test, key);
                break;
            case TestStatus.PUBLISHED:
                FinishSilently();
                break;
            default:
                MarkEvents();
                FinishSilently();
                break;
        }
    }

    private void OnTestStatusError(ErrorResponse response, string? raw)
    {
        logger.Info($"GetTestStatus API call returned ERROR. [{raw}]");
        FinishSilently();
    }

    private ITestImpl? Implementation(ABTestInstanceData test) => testImplMap.GetValueOrDefault(test.TestSlug ?? "");

    private void MarkEvents()
    {
        analyticsService.AddConfigFromContext("test_key", () => Current?.TestKey);
        analyticsService.AddConfigFromContext("variant_key", () => Current?.VariantKey);
    }

    private void UnmarkEvents()
    {
        analyticsService.RemoveConfigFromContext("test_key");
        analyticsService.RemoveConfigFromContext("variant_key");
    }

    private void FinishSilently() => Finish("silently");

    private void FinishWithSuccess() => Finish("success", () =>
    {
        onRegisterSuccessExternalHandler(Current!);
        EventDispatcher.DispatchEvent(Event.REGISTER_TEST_SUCCESS, new Dictionary<string, object?> { ["testInstanceData"] = Current });
    });

    private void FinishWithError(int code, string message) => Finish("error", () =>
    {
        onRegisterErrorExternalHandler(code, message);
        EventDispatcher.DispatchEvent(Event.REGISTER_TEST_ERROR, new Dictionary<string, object?> { ["errorCode"] = code, ["errorMessage"] = message });
    });

    private void FinishWithExit(ABTestInstanceData test, string key) => Finish("exit test", () =>
    {
        Implementation(test)?.ExitTestHandler(key, test.TestSlug!);
        onExitTestExternalHandler(key, null);
        EventDispatcher.DispatchEvent(Event.EXIT_TEST, new Dictionary<string, object?> { ["testInstance"] = test });
    });

    private void Finish(string how, Action? tell = null)
    {
        logger.Info($"Finishing AB Test flow with {how}");
        isABTestLoading = false;
        isABTestLoaded = true;
        tell?.Invoke();
        onABTestBootFlowCompletedExternalHandler();
        EventDispatcher.DispatchEvent(Event.BOOT_FLOW_COMPLETED);
    }
}
