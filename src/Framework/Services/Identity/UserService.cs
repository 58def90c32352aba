namespace Quorvel.Framework;

/// <summary>Who plays, as the servers know it.</summary>
public interface IUserService : IService
{
    /// <summary>32 lower-case hexadecimal digits that stay the same for the life of the installation.</summary>
    string GetUserID();

    /// <summary>The advertising id, or the empty text.</summary>
    string GetIDFA();

    bool IsFirstInstall();

    string GetDeviceID();
}

public sealed class UserService : AbstractService, IUserService
{
    private const string UserIdKey = "userService_UserId";
    private const string DeviceIdKey = "userService_DeviceId";

    /// <summary>An id that many installations once shared; nobody keeps it.</summary>
    private const string KnownDuplicate = "521214d453fe36d20ac094dec9916bbd";

    [ServiceDependency(typeof(IPersistencyService))]
    internal IPersistencyService? dataStoreProvider;

    private string userID = "";
    private string deviceID = "";
    private bool firstInstallFlag;

    public override void Start()
    {
        if (dataStoreProvider != null)
            LoadUserId(dataStoreProvider);
        Context.GetInstance().PutData(CoreAppConsts.Context.NAME, CoreAppConsts.Context.KEY__USER_ID, userID == "" ? null : userID);
    }

    public string GetUserID() => userID != "" ? userID : userID = GenerateUserId();

    /// <summary>Desktop systems have no advertising id.</summary>
    public string GetIDFA() => "";

    public bool IsFirstInstall() => firstInstallFlag;

    /// <summary>A random id for this installation. The computer's own id is nobody's business.</summary>
    public string GetDeviceID()
    {
        if (deviceID == "")
            deviceID = dataStoreProvider?.GetString(DeviceIdKey, "") ?? "";
        if (deviceID == "")
        {
            deviceID = Guid.NewGuid().ToString("N");
            dataStoreProvider?.SetString(DeviceIdKey, deviceID, true);
        }
        return deviceID;
    }

    private void LoadUserId(IPersistencyService store)
    {
        firstInstallFlag = !store.HasKey(UserIdKey);
        if (!firstInstallFlag)
        {
            userID = store.GetString(UserIdKey, "") ?? "";
            logger.Info("User found in data storage. Reading userId from database: " + userID);
        }
        if (userID == KnownDuplicate)
        {
            userID = GenerateUserId();
            logger.Info("User id is in known duplicate user id's map, so regenerating "
                + $"[oldUserId:{KnownDuplicate}, newUserId:{userID}]");
        }
        else if (userID == "")
        {
            userID = GenerateUserId();
            logger.Info("User cannot be found in data storage (firstInstall:true). Generating userId: " + userID);
        }
        store.SetString(UserIdKey, userID, true);
    }

    private string GenerateUserId()
    {
        var id = MD5Tool.CalculateMD5Hash(Guid.NewGuid().ToString());
        // Without a store the id may be asked for before the service has woken.
        logger?.Info("Device id is blacklisted not using for user id generation [deviceID:]");
        logger?.Info($"Generated Id for user: {id}[skipDeviceID:True]");
        return id;
    }
}
