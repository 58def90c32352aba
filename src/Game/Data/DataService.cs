using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>
/// Keeps the player and the stage in the save database.
/// Stages of live events are dated with the server's time, in epoch seconds.
/// </summary>
public sealed partial class DataService(Contexts contexts, Func<long> serverTime)
{
    public const string PLAYER_DATA = "player_data";
    public const string SPECIAL_PACK_DATA = "special_pack_data";
    public const string CAMP_REWARDS = "camp_rewards";
    public const string EVENT_DATA = "event_data";
    public const string VERSION = "version";

    /// <summary>The version before an update, until a stage has been entered.</summary>
    public const string UPDATED_FROM = "app_updated_from";

    /// <summary>Saves without a version come from the last game that wrote none.</summary>
    private const string FirstVersion = "0.1.1";

    /// <summary>Nothing that players do brings forth so much, one after the other.</summary>
    private const int MostRounds = 50;

    private static readonly JsonSerializerSettings RecordFormat =
        new(QVJson.Settings) { Converters = [new Vector3Converter(), new Vector2IntConverter()] };

    private readonly Dictionary<string, SaveData_Map?> stagesRead = [];

    /// <summary>Saved objects of the present stage whose records the content lacks. They wait in the save for their return.</summary>
    private readonly List<OrderedDictionary<string, object>> unknownObjects = [];
    private readonly List<Func<bool>> settling = [];
    private SQLiteDB? database;
    private VersionData? versionData;

    /// <summary>A stage could not be read and begins anew.</summary>
    public event Action? StageLost;

    /// <summary>The save database, once LoadDB has opened it.</summary>
    public SQLiteDB DB => database ?? throw new InvalidOperationException("The save database is not open");

    /// <summary>Stops all saving, for the rest of the run. Set before the player's data is deleted.</summary>
    public bool DisablePersistency
    {
        get => database?.DisablePersistency == true;
        set => database?.DisablePersistency = value;
    }

    /// <summary>
    /// Whether a save would hold all that has happened. Not while a stage is entered or left, nor on that of a live event
    /// before the server has told the time.
    /// </summary>
    public bool SavesEverything => !DisablePersistency && contexts.game.hasStage && IsOnStage && CanDate;

    /// <summary>
    /// The board of a live event has lived up to the present, so that it can be saved with the present date. Once it has been
    /// told the time, it can do without the connection.
    /// </summary>
    internal bool IsBoardUpToDate { get; set; }

    /// <summary>
    /// Work that would otherwise wait for the next frame is done before everything is saved. It says whether there was any, and
    /// then everybody is asked again: what it has brought may be the work of another.
    /// </summary>
    public void SettleBeforeSaving(Func<bool> settle) => settling.Add(settle);

    /// <summary>Opens the save database. The client's errors pass on to the caller.</summary>
    public void LoadDB() => database = new SQLiteDB();

    /// <summary>Deletes the saved game and stops all saving. False when that fails, and then the game is saved as before.</summary>
    public bool DeleteSave()
    {
        try
        {
            DB.DeleteFile();
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Exception(exception, "deleting the save");
            DB.Flush();
            return false;
        }
    }

    /// <summary>Saves the player and the stage as one: after a crash the file holds both as they were, or both as they are.</summary>
    /// <param name="aside">The game goes on while the disk works.</param>
    public void SaveAll(bool aside = false)
    {
        Try("What waits cannot be done before the game is saved", Settle);
        SavePlayerData(flush: false);
        SaveStageData(flush: false);
        if (aside)
            DB.FlushAside();
        else
            DB.Flush();
    }

    public void SavePlayerData(bool flush)
    {
        var (game, player) = (contexts.game, contexts.player);
        // Before the player is loaded there is only the save, and nothing to replace it with. While a stage is being entered it
        // cannot be saved yet, and the player may have got or lost something there already.
        if (DisablePersistency || player.playerDataEntity is not { } playerEntity || (game.hasStage && !IsOnStage))
            return;
        if (game.campRewardsEntity is { } rewards)
            Write(CAMP_REWARDS, () => rewards.ToDict(SavedComponents.CampRewards));
        else
            DB.Delete(CAMP_REWARDS, flush: false);
        Write(SPECIAL_PACK_DATA, () => player.GetGroup(PlayerMatcher.SpecialPack).ToList(SavedComponents.SpecialPack));
        Write(EVENT_DATA, () => player.GetGroup(PlayerMatcher.GameEvent).ToList(SavedComponents.GameEvent));
        Write(PLAYER_DATA, () => playerEntity.ToDict(SavedComponents.Player));
        SetVersion(flush);
    }

    /// <summary>Saves the stage that is being played. One that is still being entered keeps its old record.</summary>
    public void SaveStageData(bool flush)
    {
        if (DisablePersistency || !contexts.game.hasStage || !IsOnStage)
            return;
        var stage = contexts.game.stage;
        if (stage.disableSaving)
        {
            DB.Delete(stage.id, flush: false);
        }
        else
        {
            DateTime? now = null;
            if (IsEventStage(stage.id))
            {
                if (!CanDate)
                    return;
                now = TimeUtils.FromEpochSeconds(serverTime());
            }
            Write(stage.id, CreateStageRecord, now);
        }
        SetVersion(flush);
    }

    public void SetVersion(bool flush)
    {
        versionData = new VersionData { version = App.Version };
        DB.Set(VERSION, QVJson.Serialize(versionData), flush);
    }

    /// <summary>The version that last wrote the save. One that cannot be read tells of no update.</summary>
    public string? GetVersion()
    {
        if (versionData == null)
        {
            versionData = new VersionData { version = DB.HasKey(VERSION) ? App.Version : FirstVersion };
            Read<VersionData>(VERSION, saved => versionData = saved);
        }
        return versionData.version;
    }

    /// <summary>
    /// Reads a row beside those of the player and the stages, if there is one. It is no reason to lose a sound game: a row that
    /// cannot be read or used is kept aside, and play goes on without it.
    /// </summary>
    public void Read<T>(string key, Action<T> use) where T : class
    {
        try
        {
            if (DB.Get<T>(key) is { } saved)
                use(saved);
        }
        catch (Exception exception)
        {
            ErrorReporting.RecordException("Part of the save cannot be read", $"Row \"{key}\" of {Constants.App.DB_NAME}.db: {exception.Message}");
            SetAside(key);
        }
    }

    /// <summary>
    /// The saved stage, or null. One that cannot be read is set aside, which <see cref="StageLost"/> tells, and begins anew.
    /// </summary>
    public SaveData_Map? GetStageData(string stageId)
    {
        unknownObjects.Clear();
        if (!CanReadStage(stageId))
        {
            SetAside(stageId);
            StageLost?.Invoke();
        }
        stagesRead.Remove(stageId, out var stage);
        return stage;
    }

    /// <summary>Deletes the record of a stage, and gives those of the objects that waited there for room or lay in a backpack.</summary>
    public List<OrderedDictionary<string, object>> ClearStage(string stageId)
    {
        CanReadStage(stageId);
        stagesRead.Remove(stageId, out var stage);
        DB.Delete(stageId, flush: false);
        return [.. (stage?.objects ?? []).Where(static item => item.ContainsKey("IncomingItem") || item.ContainsKey("InObjectStorage"))];
    }

    /// <summary>Holds back those of the present stage's saved objects whose records the content lacks.</summary>
    public void KeepUnknownObjects(List<OrderedDictionary<string, object>>? objects)
    {
        foreach (var item in objects ?? [])
        {
            if (item.GetValueOrDefault("Id") is JObject id && (string?)id["value"] is { Length: > 0 } name && !ConfigManager.ConfigEntityExists(name))
                unknownObjects.Add(item);
        }
    }

    /// <summary>Reads the stage ahead of <see cref="GetStageData"/>, so that the player can be asked before anything is replaced.</summary>
    public bool CanReadStage(string stageId)
    {
        if (stagesRead.ContainsKey(stageId))
            return true;
        try
        {
            var stage = DB.Get<SaveData_Map>(stageId);
            if (stage is { objects: null, unlockedTiles: null })
                throw new JsonException("there is no stage in the row");
            stagesRead[stageId] = stage;
            return true;
        }
        catch (JsonException error)
        {
            ErrorReporting.RecordException("Stage cannot be read", $"{stageId}: {error.Message}");
            return false;
        }
    }

    /// <summary>Keeps a row that cannot be read under another name, beside any that were kept before.</summary>
    public void SetAside(string key)
    {
        var name = key + "_unreadable";
        for (var number = 2; DB.HasKey(name); number++)
            name = $"{key}_unreadable_{number}";
        DB.Set(name, DB.Get(key)!, flush: false);
        DB.Delete(key, flush: false);
        DB.Flush();
    }

    private bool IsOnStage => contexts.game is { hasGameState: true, gameState.currentState: GameState.Stage };

    /// <summary>The timers of a live event run on the server's time; a record with another date would set them wrong.</summary>
    private bool CanDate =>
        !IsEventStage(contexts.game.stage.id) || contexts.player.isServerTimeFetched || IsBoardUpToDate;

    internal static bool IsEventStage(string stageId) =>
        ConfigManager.GetConfigEntities(ConfigMatcher.EventConfig).Any(record => record.eventConfig.stageId == stageId);

    /// <summary>A row that cannot be written stays as it was, and costs nothing but itself.</summary>
    private void Write(string key, Func<object> createRecord, DateTime? now = null) => Try(
        $"Row \"{key}\" of the save cannot be written", () => DB.Set(key, JsonConvert.SerializeObject(createRecord(), RecordFormat), flush: false, now));

    /// <summary>What is done may bring more to do: a delivery pays, its conversation is over, that pays as well, and the next one comes.</summary>
    private void Settle()
    {
        for (var round = 0; settling.Count(static settle => settle()) > 0; round++)
        {
            if (round == MostRounds)
                throw new InvalidOperationException("there is always more to do");
        }
    }

    /// <summary>No fault may keep the rest of the game from being saved.</summary>
    private static void Try(string failure, Action action)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            ErrorReporting.RecordException(new InvalidOperationException($"{failure}: {error.Message}", error));
        }
    }

    private SaveData_Map CreateStageRecord()
    {
        var (game, player, quest) = (contexts.game, contexts.player, contexts.quest);
        var camera = game.cameraEntity!;
        return new SaveData_Map
        {
            id = game.stage.id,
            objects = [.. game.GetGroup(GameMatcher.CampObject.NoneOf(GameMatcher.SoldObject, GameMatcher.Destroyed)).ToList(SavedComponents.BoardObject), .. unknownObjects],
            unlockedTiles = [.. game.GetGroup(GameMatcher.Tile.NoneOf(GameMatcher.LockedTile)).GetEntities().Select(tile => new SaveData_UnlockedTile
            {
                position = tile.gridElement.position,
                generationTimer = tile.hasTileObjectGeneration ? tile.tileObjectGeneration.timer : 0,
                generationDuration = tile.hasTileObjectGeneration ? tile.tileObjectGeneration.duration : 0,
            })],
            unlockableTiles = [.. game.GetGroup(GameMatcher.AllOf(GameMatcher.Tile, GameMatcher.LockedTile, GameMatcher.Unlockable)).GetEntities()
                .Select(tile => new SaveData_UnlockableTile { position = tile.gridElement.position })],
            stageQuests = quest.GetGroup(QuestMatcher.AnyOf(QuestMatcher.CampQuest, QuestMatcher.AutoGeneratedOrder)).ToList(SavedComponents.StageQuest),
            stageConversations = quest.GetGroup(QuestMatcher.AllOf(QuestMatcher.Conversation).NoneOf(QuestMatcher.CompleteConversation)).ToList(SavedComponents.StageConversation),
            globalGenerator = game.globalGeneratorEntity?.ToDict(SavedComponents.GlobalGenerator),
            shopObjectOffers = player.shopObjectOfferEntity?.ToDict(SavedComponents.ShopObjectOffer),
            completedConversationData = player.completedConversationsEntity?.ToDict(SavedComponents.CompletedConversations),
            cameraPosition = camera.position.value,
            cameraZoom = camera.orthographic.zoom,
        };
    }
}
