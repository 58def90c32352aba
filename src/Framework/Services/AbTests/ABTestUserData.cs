using Newtonsoft.Json;

namespace Quorvel.Framework;

/// <summary>A test that the player has left. Times are seconds since 1970, as text.</summary>
public sealed record ABTestInstanceHistoryData
{
    public string? TestKey { get; init; }

    public string? VariantKey { get; init; }

    public string? RegisterTimestamp { get; init; }

    public string? RegisterAppVersion { get; init; }

    public string? RegisterBuildNumber { get; init; }

    public string? LeaveTimestamp { get; init; }

    public string? LeaveAppVersion { get; init; }

    public string? LeaveBuildNumber { get; init; }

    public string? TestSlug { get; init; }
}

/// <summary>What the service remembers beside the test itself.</summary>
public sealed record ABTestConfigData
{
    public const long NEVER = -1;

    [JsonProperty("lastRegisterCalledTimestamp")]
    public long LastRegisterCalledTimestamp { get; set; } = NEVER;

    /// <summary>Tests that the game left by itself, as long as the server has not confirmed it.</summary>
    [JsonProperty("forcedExitButNotNotifiedTestKeyList")]
    public List<string>? ForcedExitButNotNotifiedTestKeyList { get; set; }
}

/// <summary>The player's present and former tests, as the store keeps them.</summary>
public sealed class ABTestUserData(IPersistencyService store)
{
    private static readonly LogWriter logger = QVLogger.GetLogWriter(typeof(ABTestService));

    private const string Config = "rori/abservice/config";
    private const string Instance = "rori/abservice/abconfig";
    private const string History = "rori/abservice/abtest_history";

    public ABTestConfigData config { get; } = Restore<ABTestConfigData>(store, Config, "ab test service configuration") ?? new ABTestConfigData();

    public ABTestInstanceData? currentInstance { get; private set; } = Restore<ABTestInstanceData>(store, Instance, "test instance");

    public void SaveConfig() => store.SetRecord(Config, config);

    /// <summary>Keeps the player's place in a test, or what has changed about it.</summary>
    public void Enter(ABTestInstanceData instance)
    {
        currentInstance = instance;
        store.SetRecord(Instance, instance);
    }

    public void MoveToHistory()
    {
        if (currentInstance == null)
            return;
        var history = store.GetRecord<List<ABTestInstanceHistoryData>>(History) ?? [];
        history.Add(new ABTestInstanceHistoryData
        {
            TestKey = currentInstance.TestKey,
            VariantKey = currentInstance.VariantKey,
            RegisterTimestamp = currentInstance.RegisterTimestamp,
            RegisterAppVersion = currentInstance.RegisterAppVersion,
            RegisterBuildNumber = currentInstance.RegisterBuildNumber,
            LeaveTimestamp = $"{TimeUtils.GetEpochTimestamp()}",
            LeaveAppVersion = QVApp.AppVersion,
            LeaveBuildNumber = $"{QVApp.AppBuildNumber}",
            TestSlug = currentInstance.TestSlug,
        });
        currentInstance = null;
        store.SetRecord(Instance, null);
        store.SetRecord(History, history);
    }

    private static T? Restore<T>(IPersistencyService store, string key, string what) where T : class
    {
        if (store.GetString(key, null) is { Length: > 0 } text)
            logger.Info($"Local persisted {what} data read [{text}]");
        return store.GetRecord<T>(key);
    }
}
