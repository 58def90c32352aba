using System.Globalization;
using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Console commands for board, tasks, currencies and the saved game.</summary>
public static class GameTerminalCommands
{
    private static bool qvLoggerEnabled;

    private static Contexts Contexts => Contexts.sharedInstance;

    /// <summary>-1 before there is a player.</summary>
    [TerminalProperty("played_level_count")]
    public static int PlayedLevelCount => Contexts.player.playerDataEntity is { hasMetrics: true } player ? player.metrics.data.playedLevelCount : -1;

    /// <summary>Lets all of the framework's categories write their lines of level "info", or none.</summary>
    [TerminalProperty("logger")]
    public static bool SetQVLogger
    {
        get => qvLoggerEnabled;
        set
        {
            qvLoggerEnabled = value;
            QVLogger.SetFilterRule(value ? "*.info=true" : "*.info=false");
        }
    }

    /// <summary>Puts an object near the middle of the view. Gives false for an unknown id, which is reported.</summary>
    [TerminalCommand("spawn", "Spawns Object")]
    public static bool Spawn(string id)
    {
        if (CreateObject(id) is not { } entity)
            return false;
        Terminal.Logger.Log(entity.isIncomingItem
            ? $"spawned {id} as incoming item"
            : $"spawned {id} at {(entity.hasGridElement ? Text(entity.gridElement.position) : Text(entity.position.value))}");
        return true;
    }

    [TerminalCommand("spawnm", "Spawns multiple object")]
    public static void SpawnMultiple(string id, int amount)
    {
        for (var i = 0; i < amount && Spawn(id); i++)
        {
        }
    }

    [TerminalCommandAutoComplete("spawn", "id")]
    [TerminalCommandAutoComplete("spawnm", "id")]
    [TerminalCommandAutoComplete("discover", "objectId")]
    public static List<string> ObjectIdAutoComplete(string text) => IdsWith(ConfigMatcher.ObjectConfig, text);

    [TerminalCommandAutoComplete("add_currency", "id")]
    public static List<string> CurrencyIdAutoComplete(string text) => IdsWith(ConfigMatcher.CurrencyConfig, text);

    [TerminalCommand("snapshot", "Takes snapshot of current game entities, save data, git log if it is editor, screenshot, logs and app info")]
    public static void TakeSnapshot() => Snapshot.Instance.Take();

    [TerminalCommand("complete_all_quests", "Completes all quests")]
    public static void CompleteAllQuests()
    {
        foreach (var quest in Contexts.quest.GetGroup(QuestMatcher.CampQuest).GetEntities())
        {
            if (!quest.hasCollectQuest)
                quest.AddCollectQuest(Vector2.Zero);
        }
    }

    [TerminalCommand("create_quest", "Destroy all active quests and create quest with given id")]
    public static void CreateQuest(string id)
    {
        if (!ConfigManager.TryGetConfigEntity(id, out var record) || !record.hasQuestConfig)
            return;
        foreach (var quest in Contexts.quest.GetGroup(QuestMatcher.CampQuest).GetEntities())
            quest.Destroy();
        Contexts.quest.CreateEntity().AddCreateQuestCmd(id);
    }

    [TerminalCommand("add_currency", "Adds currency")]
    public static void AddCurrency(string id, int amount)
    {
        if (ConfigManager.TryGetConfigEntity(id, out var record) && record.hasCurrencyConfig)
            AddCurrency(id, amount, "Terminal");
        else
            Terminal.Logger.LogError("Invalid currency id");
    }

    /// <summary>Ends the game without its save. When that cannot be deleted, everything goes on as it was.</summary>
    [TerminalCommand("reset_game", "Clears game data")]
    public static void ResetGame()
    {
        if (GameServices.Data.DeleteSave())
            App.Quit();
        else
            Terminal.Logger.LogError("The save cannot be deleted, so the game goes on with it. The log says why.");
    }

    [TerminalCommand("discover", "Adds object id to discovered list")]
    public static void Discover(string objectId)
    {
        if (ConfigManager.GetConfigEntity(objectId) is { } record)
            Discover(record);
    }

    [TerminalCommand("discover_all", "Adds object id to discovered list")]
    public static void DiscoverAll()
    {
        foreach (var record in ConfigManager.GetConfigEntities(ConfigMatcher.Discoverable))
            Discover(record);
    }

    [TerminalCommand("unlock_all_lands")]
    public static void UnlockAllLands()
    {
        foreach (var land in Contexts.game.GetGroup(GameMatcher.LockedLand).GetEntities())
            land.isUnlockable = true;
    }

    [TerminalCommand("destroy_all_camp_objects")]
    public static void DestroyAllCampObjects() => Destroy(Contexts.game.GetGroup(GameMatcher.CampObject).GetEntities());

    [TerminalCommand("destroy_selected_object")]
    public static void DestroySelectedObject()
    {
        if (Contexts.game.selectedCampObjectEntity is { } selected)
            Destroy(selected);
    }

    [TerminalCommand("destroy_with_id")]
    public static void DestroyWithId(string id) => Destroy(Contexts.game.GetEntitiesWithId(id).ToArray());

    [TerminalCommand("entity_uid")]
    public static void PrintEntity(string uid)
    {
        if (Contexts.game.GetEntityWithUniqueId(uid) is { } entity)
            Terminal.Logger.Log(entity.CreationIndex);
    }

    [TerminalCommand("throw_exception")]
    public static void ThrowException(string message) => throw new InvalidOperationException(message);

    /// <summary>A new object on the free cell that is nearest to the middle of the view.</summary>
    internal static GameEntity? CreateObject(string id)
    {
        if (ConfigManager.GetConfigEntity(id) is not { } record)
            return null;
        if (record.hasObjectConfig)
            return GameServices.Entity.CreateCampObject(id, WorldCamera.Main!.ScreenToWorld(Screen.Size / 2), isDead: false, spawnInIncomingItems: false);
        Terminal.Logger.LogError("Invalid object id");
        return null;
    }

    internal static void AddCurrency(string id, int amount, string source)
    {
        GameServices.Wallet.AddCurrency(id, amount);
        AnalyticsUtils.SendEconEarnEvent(id, source, amount, null);
    }

    /// <summary>Changes the lists in place: whoever reads them next sees it.</summary>
    private static void Discover(ConfigEntity record)
    {
        var book = Contexts.player.playerDataEntity!.discoveryBook;
        if (record is { hasObjectChain: true, objectChain.id: var chain } && !book.discoveredChains.Contains(chain))
            book.discoveredChains.Add(chain);
        book.discoveredObjects.Add(record.id.value);
    }

    private static void Destroy(params GameEntity[] entities)
    {
        foreach (var entity in entities)
        {
            entity.RemoveFromGrid();
            entity.isDestroyed = true;
        }
    }

    private static List<string> IdsWith(Matcher<ConfigEntity> matcher, string text) =>
        [.. ConfigManager.GetConfigEntities(matcher).Select(static record => record.id.value).Where(id => id.Contains(text))];

    private static string Text(Vector2Int cell) => $"({cell.x}, {cell.y})";

    private static string Text(Vector3 place) => string.Create(CultureInfo.InvariantCulture, $"({place.x:0.0}, {place.y:0.0}, {place.z:0.0})");
}
