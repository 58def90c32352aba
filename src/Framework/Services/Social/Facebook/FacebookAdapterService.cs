namespace Quorvel.Framework;

public static class FacebookAdapterServiceConsts
{
    public const string CONTEXT_NAME = "SocialNetworkService";

    /// <summary>Whether the player's whole profile is asked for.</summary>
    public const string FACEBOOK_DETAILED_PROFILE_FLAG = "FacebookDetailedProfileFlag";
}

/// <summary>The sign-in. A player who has used it once is logged in by each later start.</summary>
public sealed class FacebookAdapterService : AbstractService, IFacebook
{
    public const string FACEBOOK_BOUND_KEY = "facebookBound";
    public const string PUBLIC_PROFILE_PERMISSION = "public_profile";
    public const string USER_FRIENDS_PERMISSION = "user_friends";

    private readonly ISocialSdk sdk;
    private readonly string[] READ_PERMISSIONS;
    private readonly EventCallbacks<FacebookEvent> listeners = new();
    private readonly bool detailedProfileFlag =
        Context.GetInstance().GetData(FacebookAdapterServiceConsts.CONTEXT_NAME, FacebookAdapterServiceConsts.FACEBOOK_DETAILED_PROFILE_FLAG, false);

    private FBUser[]? _friends;
    private FBUser? _self;

    [ServiceDependency(typeof(IPersistencyService))]
    private readonly IPersistencyService db = null!;

    public FacebookAdapterService(ISocialSdk sdk, params string[] readPermissions)
    {
        (this.sdk, READ_PERMISSIONS) = (sdk, readPermissions);
        (fbScore, fbPicture) = (new ScoreImplementation(sdk), new PictureImplementation(sdk));
    }

    public ScoreImplementation fbScore { get; set; }

    public PictureImplementation fbPicture { get; set; }

    public override void Start()
    {
        if (!ServiceLocator.Instance.HasService<FacebookCoreCCPAListenerService>())
            ServiceLocator.Instance.LoadServices(new() { [typeof(FacebookCoreCCPAListenerService)] = new FacebookCoreCCPAListenerService(sdk) });
    }

    public void Initialize()
    {
        logger.Debug("[FB] Initializing...");
        sdk.Initialize(OnInitialized);
    }

    public void Login(Action? success, Action<bool>? failure)
    {
        if (sdk.IsInitialized)
        {
            FacebookRequests.LoginWithReadPermissions(sdk, READ_PERMISSIONS, OnLoggedIn, () => failure?.Invoke(false));
            return;
        }
        logger.Debug("[FB] Not yet initialized. Will init again!");
        sdk.Initialize(OnInitialized);
    }

    public void Logout(Action? success, Action? failure)
    {
        sdk.LogOut();
        db.SetBool(FACEBOOK_BOUND_KEY, false);
        listeners.Call(FacebookEvent.LOGGED_OUT);
    }

    public bool IsLoggedIn() => sdk.CurrentToken != null;

    public bool IsBound() => db.GetBool(FACEBOOK_BOUND_KEY, false);

    public FBUser? GetMe() => _self;

    public FBUser? GetFriend(string id) => Array.Find(_friends ?? [], friend => friend.Id == id);

    public FBUser[]? GetFriends() => _friends;

    public void AddListener(FacebookEvent eventType, Action listener) => listeners.Add(eventType, listener);

    public void RemoveListener(FacebookEvent eventType, Action listener) => listeners.Remove(eventType, listener);

    public void UpdateFBScore() => listeners.Call(FacebookEvent.SCORE_UPDATE);

    public string? GetCurrentAccessToken() => sdk.CurrentToken?.Text;

    public string? GetUserId() => sdk.CurrentToken?.UserId;

    public void RefreshFriends()
    {
        if (IsGranted(PUBLIC_PROFILE_PERMISSION))
            FacebookRequests.GetMe(sdk, OnProfile, OnError, detailedProfileFlag);
    }

    public void SendAppRequest(string message, string[]? friendIds, object? payload, string[]? filters, string[]? excludeIds,
        Action<IReadOnlyList<string>>? onComplete, Action? onFail)
    {
        var request = new SocialAppRequest(message, friendIds ?? [], filters ?? [], excludeIds ?? [], payload == null ? null : QVJson.Serialize(payload));
        sdk.SendAppRequest(request, result =>
        {
            if (result is { IsCancelled: false, To.Count: > 0 } && string.IsNullOrEmpty(result.Error))
                Guard(() => onComplete?.Invoke(result.To), "[FB] AppRequest completed but callback got exception: ");
            else
                Guard(() => onFail?.Invoke(), "[FB] AppRequest failed and callback also got exception: ");
        });
    }

    private void Guard(Action callback, string message)
    {
        try
        {
            callback();
        }
        catch (Exception exception)
        {
            logger.Debug(message + exception.Message);
        }
    }

    private bool IsGranted(string permission) => sdk.CurrentToken is { } token && token.Permissions.Contains(permission);

    private void OnInitialized()
    {
        logger.Debug("[FB] Init completed");
        listeners.Call(FacebookEvent.INIT_COMPLETE);
        if (IsLoggedIn())
        {
            OnLoggedIn();
            return;
        }
        logger.Debug("[FB] User is not logged in");
        if (!IsBound() || Backend.Current.Network == NetworkState.None)
            return;
        logger.Debug("[FB] Will login");
        Login(null, hasPermissions =>
        {
            Log.Error($"[FB] Facebook failed to log in. Has read permissions: {hasPermissions}");
            OnError();
        });
    }

    private void OnLoggedIn()
    {
        logger.Debug("[FB] Login complete");
        db.SetBool(FACEBOOK_BOUND_KEY, true);
        listeners.Call(FacebookEvent.LOGGED_IN);
        if (ServiceLocator.Instance.HasService<FacebookCoreCCPAListenerService>())
            ServiceLocator.Instance.GetService<FacebookCoreCCPAListenerService>().RunPostFacebookInit();
        RefreshFriends();
    }

    private void OnProfile(FBUser profile)
    {
        _self = profile;
        EventDispatcher.DispatchEvent("facebook-self-loaded");
        if (!IsGranted(USER_FRIENDS_PERMISSION))
            return;
        FacebookRequests.GetFriends(sdk, loaded =>
        {
            _friends = loaded;
            EventDispatcher.DispatchEvent("facebook-friends-loaded");
        }, OnError);
    }

    private void OnError()
    {
        Log.Error("There was an error in Facebook Provider.");
        listeners.Call(FacebookEvent.FACEBOOK_PROVIDER_ERROR);
    }
}
