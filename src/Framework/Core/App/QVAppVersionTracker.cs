using Newtonsoft.Json;

namespace Quorvel.Framework;

/// <summary>Which versions have run on this device, oldest first.</summary>
public sealed class VersionTrackData
{
    [JsonProperty("versionChangeHistory")]
    public List<VersionChangeRecord> VersionChangeHistory = [];

    [JsonProperty("lastTrackedVersion")]
    public string LastTrackedVersion = "";

    [JsonProperty("lastTrackedBuildNumber")]
    public int LastTrackedBuildNumber;

    /// <summary>The index of the newest record.</summary>
    [JsonProperty("currentIndex")]
    public int CurrentIndex;
}

public sealed class VersionChangeRecord
{
    public enum EnumAction
    {
        INSTALL,
        UPDATE,
    }

    [JsonProperty("index")]
    public int Index;

    [JsonProperty("action")]
    public EnumAction Action;

    /// <summary>Seconds since 1970, as text.</summary>
    [JsonProperty("timestamp")]
    public string Timestamp = "";

    [JsonProperty("fromVersion")]
    public string FromVersion = "";

    [JsonProperty("fromBuildNumber")]
    public int FromBuildNumber;

    [JsonProperty("toVersion")]
    public string ToVersion = "";

    [JsonProperty("toBuildNumber")]
    public int ToBuildNumber;

    public string ToLogString() => QVJson.Serialize(this);
}

/// <summary>
/// Keeps the history of installed versions and runs the migrator that belongs to a change of version. It works only
/// when the context "ctx/coreapp" holds "versiontrackingenabled" as true.
/// </summary>
public static class QVAppVersionTracker
{
    public const string PERSISTENCY__CORE_APP_VERSION_TRACK_DATA = "rori/coreapp/versiontrackdata";
    public const string EMPTY_VERSION = "0.0.0";
    public const int EMPTY_BUILD_NUMBER = 0;

    private static readonly LogWriter logger = QVLogger.GetLogWriter("QVAppVersionTracker");
    private static readonly PerRun<IPersistencyService> persistencyService = new(static () => ServiceLocator.Instance.GetService<IPersistencyService>());
    private static readonly PerRun<Dictionary<string, IVersionChangeMigrator>> migratorMap = new(FindMigrators);

    public static VersionTrackData? TrackData { get; private set; }

    /// <summary>Finds the store and the migrators, once in a run.</summary>
    public static void Init() => _ = (persistencyService.Value, migratorMap.Value);

    public static void Track()
    {
        var version = QVApp.AppVersion ?? "";
        var build = QVApp.AppBuildNumber;
        TrackData = persistencyService.Value.GetRecord<VersionTrackData>(PERSISTENCY__CORE_APP_VERSION_TRACK_DATA);
        if (TrackData == null)
        {
            logger.Info("No tracking data found, creating a new one.");
            TrackData = new VersionTrackData();
            var firstInstall = ServiceLocator.Instance.GetService<IUserService>().IsFirstInstall();
            Add(firstInstall ? VersionChangeRecord.EnumAction.INSTALL : VersionChangeRecord.EnumAction.UPDATE, version, build);
            return;
        }
        if (TrackData.LastTrackedVersion != version)
        {
            Add(VersionChangeRecord.EnumAction.UPDATE, version, build);
            return;
        }
        logger.Info("Version change is not detected, skipping tracking action "
            + $"[lastTracked:{version}({TrackData.LastTrackedBuildNumber})| current:{version}({build})]");
    }

    /// <summary>Of two with one key the later counts.</summary>
    private static Dictionary<string, IVersionChangeMigrator> FindMigrators()
    {
        var found = new Dictionary<string, IVersionChangeMigrator>();
        foreach (var migrator in Context.GetInstance().GetData<IReadOnlyList<IVersionChangeMigrator>>(
            CoreAppConsts.Context.NAME, CoreAppConsts.Context.KEY__VERSION_CHANGE_MIGRATOR_MAP, []).OfType<IVersionChangeMigrator>())
            found[migrator.MigratorKey] = migrator;
        return found;
    }

    private static void Add(VersionChangeRecord.EnumAction action, string version, int build)
    {
        var data = TrackData!;
        var last = data.VersionChangeHistory.Find(record => record.Index == data.CurrentIndex);
        var change = new VersionChangeRecord
        {
            Index = data.CurrentIndex + 1,
            Action = action,
            Timestamp = $"{TimeUtils.GetEpochTimestamp()}",
            FromVersion = last?.ToVersion ?? EMPTY_VERSION,
            FromBuildNumber = last?.ToBuildNumber ?? EMPTY_BUILD_NUMBER,
            ToVersion = version,
            ToBuildNumber = build,
        };
        data.VersionChangeHistory.Add(change);
        data.CurrentIndex = change.Index;
        data.LastTrackedVersion = version;
        data.LastTrackedBuildNumber = build;
        persistencyService.Value.SetRecord(PERSISTENCY__CORE_APP_VERSION_TRACK_DATA, data);
        logger.Info($"Version change tracked: {change.ToLogString()}");
        if (action == VersionChangeRecord.EnumAction.UPDATE && change is { FromVersion: not "", ToVersion: not "" })
            runMigrator(change.FromVersion, version);
    }

    private static bool runMigrator(string from, string to)
    {
        logger.Info($"Trying to run migrator from \"{from}\" to \"{to}");
        if (!migratorMap.Value.TryGetValue(from + "_" + to, out var migrator))
        {
            logger.Info($"Cannot find migrator from \"{from}\" to \"{to}\", so skipping it.");
            return false;
        }
        var migrated = false;
        RunStep("BACKUP", migrator, migrator.Backup);
        if (!RunStep("MIGRATE", migrator, () => migrated = migrator.Migrate()))
            RunStep("ROLLBACK", migrator, migrator.Rollback);
        logger.Info($"Execution completed for migrator from \"{from}\" to \"{to}\" [{migrator.GetType().Name}]");
        RunStep("DESTROY", migrator, migrator.Destroy);
        return migrated;
    }

    private static bool RunStep(string name, IVersionChangeMigrator migrator, Action step)
    {
        logger.Info($"Running {name} operation for migrator from \"{migrator.FromVersion}\" to \"{migrator.ToVersion}\" [{migrator.GetType().Name}]");
        try
        {
            step();
            return true;
        }
        catch (Exception exception)
        {
            logger.Critical($"An exception occured during migrator {(name == "BACKUP" ? "backup" : name)} execution with key \"{migrator.MigratorKey}\"!!! "
                + $"[{migrator.GetType().Name}]\n\tException: {exception}");
            return false;
        }
    }
}
