namespace Quorvel.Framework;

/// <summary>Gives an id of another kind.</summary>
public interface IIDProvider
{
    string GetIDKey();

    string GetID();
}

/// <summary>The installation's ids: its own device id, and the player's ids on other platforms, each given once.</summary>
public interface IIDService : IService
{
    string GetKelvaneUserID();

    string? GetQVDeviceID();

    /// <summary>False when there is an id already; none is ever replaced.</summary>
    bool AssignGameCenterID(string i_gamecenterID);

    string? GetGameCenterID();

    bool AssignGooglePlayID(string i_googleplayID);

    string? GetGooglePlayID();

    bool AssignFacebookID(string i_facebookID);

    string? GetFacebookID();

    bool AssignAmazonID(string i_amazonID);

    string? GetAmazonID();

    string GetNativeDeviceID();

    string GetIDFA();

    void RegisterIDProvider(IIDProvider i_idProvider);

    string? GetID(string i_idKey);
}

public static class IDServiceConsts
{
    public const string PERSISTENCY__ID_MAP = "rori/id/idmap";

    public static class Context
    {
        public const string NAME = "ctx/idservice";
        public const string KEY__QV_DEVICE_ID = "qvdeviceid";
    }

    public static class ID_TYPES
    {
        public const string QV_DEVICE_ID = "qvdevice_id";
        public const string APPLE_GAME_CENTER_ID = "apple_gamecenter_id";
        public const string GOOGLE_PLAY_ID = "google_play_id";
        public const string FACEBOOK_ID = "facebook_id";
        public const string AMAZON_ID = "amazon_id";
    }
}

public sealed class IDService : AbstractService, IIDService
{
    [ServiceDependency(typeof(IPersistencyService))]
    internal IPersistencyService persistencyService = null!;

    [ServiceDependency(typeof(IUserService))]
    internal IUserService userService = null!;

    private Dictionary<string, string?> idMap = [];
    private bool initialized;

    public override void Start()
    {
        idMap = persistencyService.GetRecord<Dictionary<string, string?>>(IDServiceConsts.PERSISTENCY__ID_MAP) ?? [];
        if (string.IsNullOrEmpty(GetQVDeviceID()))
        {
            logger.Info("QVDeviceID value not found, generating new one...");
            var deviceId = GenerateDeviceId();
            logger.Info($"Generated QVDeviceID is \"{deviceId}\"");
            Store(IDServiceConsts.ID_TYPES.QV_DEVICE_ID, deviceId);
        }
        else
        {
            logger.Info("QVDeviceID value found, reading value...");
        }
        Context.GetInstance().PutData(IDServiceConsts.Context.NAME, IDServiceConsts.Context.KEY__QV_DEVICE_ID, GetQVDeviceID());
        LogInformation();
        initialized = true;
    }

    public string GetKelvaneUserID() => userService.GetUserID();

    public string? GetQVDeviceID() => Find(IDServiceConsts.ID_TYPES.QV_DEVICE_ID);

    public bool AssignGameCenterID(string i_gamecenterID) => Assign(IDServiceConsts.ID_TYPES.APPLE_GAME_CENTER_ID, i_gamecenterID);

    public string? GetGameCenterID() => Find(IDServiceConsts.ID_TYPES.APPLE_GAME_CENTER_ID);

    public bool AssignGooglePlayID(string i_googleplayID) => Assign(IDServiceConsts.ID_TYPES.GOOGLE_PLAY_ID, i_googleplayID);

    public string? GetGooglePlayID() => Find(IDServiceConsts.ID_TYPES.GOOGLE_PLAY_ID);

    public bool AssignFacebookID(string i_facebookID) => Assign(IDServiceConsts.ID_TYPES.FACEBOOK_ID, i_facebookID);

    public string? GetFacebookID() => Find(IDServiceConsts.ID_TYPES.FACEBOOK_ID);

    public bool AssignAmazonID(string i_amazonID) => Assign(IDServiceConsts.ID_TYPES.AMAZON_ID, i_amazonID);

    public string? GetAmazonID() => Find(IDServiceConsts.ID_TYPES.AMAZON_ID);

    public string GetNativeDeviceID() => userService.GetDeviceID();

    public string GetIDFA() => userService.GetIDFA();

    public void RegisterIDProvider(IIDProvider i_idProvider) { }

    public string? GetID(string i_idKey) => null;

    private string? Find(string type) => idMap.GetValueOrDefault(type);

    private bool Assign(string type, string id)
    {
        if (!initialized)
            return false;
        if (!string.IsNullOrEmpty(Find(type)))
        {
            logger.Info(type + " already assigned, cannot override...");
            return false;
        }
        logger.Info($"{type} assigned to {id}successfully...");
        Store(type, id);
        return true;
    }

    private void Store(string type, string id)
    {
        idMap[type] = id;
        persistencyService.SetString(IDServiceConsts.PERSISTENCY__ID_MAP, QVJson.Serialize(idMap), true);
    }

    private string GenerateDeviceId()
    {
        var native = userService.GetDeviceID();
        return MD5Tool.CalculateMD5Hash(string.Join("-",
            native == "" ? Guid.NewGuid().ToString() : native,
            userService.GetUserID(),
            userService.GetIDFA(),
            TimeUtils.GetEpochTimestamp(),
            Guid.NewGuid()));
    }

    private void LogInformation() => logger.Info(string.Join('\n',
        "-- ID Service information -----------------------------------------------------------------",
        "-- qvdevice_id: " + Shown(IDServiceConsts.ID_TYPES.QV_DEVICE_ID),
        "-- Kelvane User ID: " + userService.GetUserID(),
        "-- IDFA: " + userService.GetIDFA(),
        "-- OS Device ID: " + userService.GetDeviceID(),
        "-- apple_gamecenter_id: " + Shown(IDServiceConsts.ID_TYPES.APPLE_GAME_CENTER_ID),
        "-- google_play_id: " + Shown(IDServiceConsts.ID_TYPES.GOOGLE_PLAY_ID),
        "-- amazon_id: " + Shown(IDServiceConsts.ID_TYPES.AMAZON_ID),
        "-- facebook_id: " + Shown(IDServiceConsts.ID_TYPES.FACEBOOK_ID),
        new string('-', 137)));

    private string Shown(string type) => Find(type) is { Length: > 0 } id ? id : "NOT_FOUND!";
}
