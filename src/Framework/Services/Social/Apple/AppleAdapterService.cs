namespace Quorvel.Framework;

/// <summary>The sign-in with an Apple ID. The game offers none yet.</summary>
public sealed class AppleAdapterService(IAppleSignInSdk sdk) : AbstractService, IApple
{
    public const string APPLE_BOUND_KEY = "appleBound";

    private readonly EventCallbacks<AppleEvent> listeners = new();
    private AppleUser? _self;
    private SceneObject? updater;

    [ServiceDependency(typeof(IPersistencyService))]
    private readonly IPersistencyService db = null!;

    public override void Destroy() => updater?.Destroy();

    public void Initialize()
    {
        Log.Info("[APPLE] Initialising...");
        if (sdk.IsSupported)
            sdk.CredentialsRevoked += OnRevoked;
        updater = new SceneObject("_quorvel_apple_adapter");
        updater.Add<AppleAdapterServiceUpdater>(behaviour => behaviour.Sdk = sdk);
        Log.Info("[APPLE] Init Scheduler");
        Log.Info("[APPLE] Init Complete");
        listeners.Call(AppleEvent.INIT_COMPLETE);
    }

    public void Login(Action? success, Action<bool>? failure)
    {
        Log.Info("[APPLE] Login");
        sdk.QuickLogin(OnCredential, error =>
        {
            if (error == AppleErrorCode.Canceled)
                Fail(error);
            else
                sdk.LoginWithAppleId(OnCredential, Fail);
        });

        void OnCredential(AppleCredential credential)
        {
            _self = new AppleUser(credential.User, string.Join(' ', credential.NameParts), credential.Email);
            success?.Invoke();
            Log.Info("[APPLE] Login Complete");
            SetBound(true, AppleEvent.LOGGED_IN);
        }

        void Fail(AppleErrorCode error)
        {
            failure?.Invoke(error == AppleErrorCode.Canceled);
            Log.Error("[APPLE] There was an error in Apple Adapter Service");
            SetBound(false, AppleEvent.APPLE_ADAPTER_ERROR);
        }
    }

    public void Logout(Action? success, Action? failure)
    {
        Log.Info("[APPLE] Logout");
        SetBound(false, AppleEvent.LOGGED_OUT);
        success?.Invoke();
    }

    public void GetIdCredentialState(Action<CredentialState>? success, Action? failure)
    {
        if (string.IsNullOrEmpty(_self?.UserId))
            failure?.Invoke();
        else
            sdk.GetCredentialState(_self.UserId, state => success?.Invoke(state), _ => failure?.Invoke());
    }

    public bool IsBound() => db.GetBool(APPLE_BOUND_KEY, false);

    public bool IsSupported() => sdk.IsSupported;

    public AppleUser? GetMe() => _self;

    public void AddListener(AppleEvent eventType, Action listener) => listeners.Add(eventType, listener);

    public void RemoveListener(AppleEvent eventType, Action listener) => listeners.Remove(eventType, listener);

    private void OnRevoked()
    {
        Log.Error("[APPLE] Credentials have been revoked, login again");
        SetBound(false, AppleEvent.CREDENTIALS_REVOKED);
    }

    private void SetBound(bool isBound, AppleEvent news)
    {
        db.SetBool(APPLE_BOUND_KEY, isBound);
        listeners.Call(news);
    }
}

/// <summary>Lets the sign-in deliver its answers once a frame.</summary>
public sealed class AppleAdapterServiceUpdater : Behaviour
{
    public IAppleSignInSdk? Sdk { get; set; }

    protected override void OnFrame() => Sdk?.Deliver();
}
