using Record = System.Collections.Generic.OrderedDictionary<string, object>;

namespace Quorvel.Pinegrove;

/// <summary>Makes the player ready before any other system begins: reads the saved one, or creates a new one.</summary>
public sealed class InitializeGameSystem(Contexts contexts) : IInitializeSystem
{
    private static readonly string[] Badges =
    [
        Constants.UI.BOOK_BADGE_ID,
        Constants.UI.SHOP_BADGE_ID,
        Constants.UI.SHOP_MINIONS_BADGE_ID,
        Constants.UI.SHOP_BUILDINGS_BADGE_ID,
        Constants.UI.AUTO_HARVEST_BADGE_ID,
        Constants.UI.DRONE_BADGE_ID,
        Constants.UI.CONVERSATION_UNLOCKED_BADGE_ID,
    ];

    private readonly PlayerContext playerContext = contexts.player;
    private readonly GameContext gameContext = contexts.game;

    public void Initialize()
    {
        InitializeInGameNotifications();

        var data = GameServices.Data;
        // When the first game after an update has ended too soon, the update is still to come.
        var savedBy = data.DB.Get(DataService.UPDATED_FROM) ?? data.GetVersion();
        var isUpdated = savedBy != App.Version;
        if (data.DB.HasKey(DataService.PLAYER_DATA))
            LoadPlayerData(data.DB);
        else if (data.DB.HasKey(Constants.Game.CAMP_STAGE))
            throw new UnreadableSaveException(new InvalidDataException("there is a camp, but no player"));
        else
            CreatePlayerData();

        // Only now, and both together: a start that fails leaves the save as it was, with its update still to come.
        if (isUpdated && !string.IsNullOrEmpty(savedBy))
            data.DB.Set(DataService.UPDATED_FROM, savedBy, flush: false);
        data.SetVersion(flush: true);
        if (isUpdated)
            FollowUpdate(savedBy);
        AnalyticsUtils.InitializePayload();
        FeatureLock.Initialize(AppServices.Tutorial);
        // Whoever waits for the server's time needs the player too, and now there is one.
        if (playerContext.isServerTimeFetched)
        {
            playerContext.isServerTimeFetched = false;
            playerContext.isServerTimeFetched = true;
        }
    }

    /// <summary>Lets the player's timers live through the time since the last save.</summary>
    public static void AddOfflineTime() => GameServices.TimeAway.AddToPlayer();

    private void InitializeInGameNotifications() => gameContext.SetInGameNotification(Badges.ToDictionary(static badge => badge, static _ => 0));

    /// <summary>No part of the player that cannot be read is left out: the next save would make its loss final.</summary>
    private void LoadPlayerData(SQLiteDB save)
    {
        try
        {
            ReadPlayerData(save);
        }
        catch (Exception exception)
        {
            throw new UnreadableSaveException(exception);
        }
    }

    private void ReadPlayerData(SQLiteDB save)
    {
        var player = playerContext.DeserializeEntity(save.Get<Record>(DataService.PLAYER_DATA)!);
        player.isPlayerData = true;
        MendNumbers(player);
        if (!player.hasDailyBonus)
            player.AddDailyBonus(0, false, null, -1);
        InitializeObjectStorageSize(player);
        if (!player.hasUnlockedFeatures)
            player.AddUnlockedFeatures([]);

        var data = GameServices.Data;
        data.Read<Record>(DataService.CAMP_REWARDS, rewards => gameContext.DeserializeEntity(rewards));
        data.Read<List<Record>>(DataService.SPECIAL_PACK_DATA, LoadSpecialPacks);
        data.Read<List<Record>>(DataService.EVENT_DATA, LoadGameEvents);
        AddOfflineTime();
    }

    /// <summary>There is no level below the first, and a purse that holds no number could never be filled or emptied.</summary>
    private static void MendNumbers(PlayerEntity player)
    {
        if (player is { hasPlayerLevel: true, playerLevel.value: < 1 })
            player.ReplacePlayerLevel(1);
        foreach (var id in player.hasCurrency ? player.currency.dict.Keys.ToArray() : [])
        {
            if (!double.IsFinite(player.currency.dict[id]))
                player.currency.dict[id] = ConfigManager.GetConfigEntity(id) is { hasCurrencyConfig: true } record ? record.currencyConfig.initialAmount : 0;
        }
    }

    /// <summary>Of several records for one product the first counts.</summary>
    private void LoadSpecialPacks(List<Record> records)
    {
        var known = new HashSet<string?>();
        foreach (var record in records)
        {
            var components = playerContext.ReadRecord(record, skipBroken: true);
            if (Find<SpecialPackComponent>(components) is not { } pack || known.Add(pack.productId))
                playerContext.CreateEntity(components, skipBroken: true);
        }
    }

    /// <summary>
    /// Of several records for one event the one with the most progress counts, and of equals the last. Those of events that
    /// the game no longer has lead nowhere.
    /// </summary>
    private void LoadGameEvents(List<Record> records)
    {
        var kept = new OrderedDictionary<string, List<(int, IComponent)>>();
        foreach (var record in records)
        {
            var components = playerContext.ReadRecord(record, skipBroken: true);
            if (Find<GameEventComponent>(components) is not { eventId: { } id })
                playerContext.CreateEntity(components, skipBroken: true);
            else if (!ConfigManager.TryGetConfigEntity(id, out var config) || !config.hasEventConfig)
                continue;
            else if (!kept.TryGetValue(id, out var other) || Progress(components) is { } progress && !(Progress(other) > progress))
                kept[id] = components;
        }
        foreach (var components in kept.Values)
            playerContext.CreateEntity(components, skipBroken: true);

        static int? Progress(List<(int, IComponent)> components) => Find<EventProgressionComponent>(components)?.value;
    }

    private static T? Find<T>(List<(int, IComponent component)> components) where T : class, IComponent =>
        components.Select(static entry => entry.component).OfType<T>().FirstOrDefault();

    private void CreatePlayerData()
    {
        var player = playerContext.CreateEntity();
        player.AddUnlockedLands([]);
        player.AddCurrency(
            ConfigManager.GetConfigEntities(ConfigMatcher.CurrencyConfig)
                .ToDictionary(static record => record.id.value, static record => (double)record.currencyConfig.initialAmount),
            GetInitialCurrencyLimits());
        player.AddDiscoveryBook([], []);
        player.AddMetrics(new MetricsComponent.Data { levelAttempts = [], purchasedStoreProducts = [], showedSpecialPacks = [] });
        player.AddEnergy(0);
        player.AddXp(0);
        player.AddPlayerLevel(1);
        player.AddIngamePurchases([]);
        player.isPlayerData = true;
        player.AddUnlockedFeatures([]);
        player.AddDailyBonus(0, false, null, -1);
        InitializeObjectStorageSize(player);
        AnalyticsUtils.SendDeviceInfoEvent();
    }

    private static Dictionary<string, double> GetInitialCurrencyLimits() => ConfigManager.GetConfigEntities(ConfigMatcher.CurrencyConfig)
        .Where(static record => record.currencyConfig.initialLimit > 0)
        .ToDictionary(static record => record.id.value, static record => (double)record.currencyConfig.initialLimit);

    /// <summary>The first places of the storage cost nothing, and the player has them from the start.</summary>
    private static void InitializeObjectStorageSize(PlayerEntity player)
    {
        if (player.hasObjectStorageSize)
            return;
        var costs = ConfigManager.GetConfigEntity(Constants.Game.OBJECT_STORAGE_CONFIG)!.objectStorageConfig.cost;
        player.AddObjectStorageSize(costs.TakeWhile(static cost => cost == 0).Count());
    }

    /// <summary>Players of some old versions know the game already and are spared the parts of the tutorial that came later.</summary>
    private static void FollowUpdate(string? savedBy)
    {
        if (Version.TryParse(savedBy, out var version) && version > new Version(0, 2, 0) && version < new Version(0, 9, 0))
        {
            var tutorial = AppServices.Tutorial;
            tutorial.SetGroupCompleted("dupe_tutorial");
            tutorial.SetGroupCompleted("storage_tutorial");
            tutorial.RemoveGraph("dupe_tutorial");
            tutorial.RemoveGraph("storage_tutorial");
            Log.Info($"New tutorials are disabled for {savedBy} user.");
        }
        Preferences.SetInt(Constants.Game.GAME_UPDATED, 1);
    }
}

/// <summary>The player's saved data is damaged.</summary>
public sealed class UnreadableSaveException(Exception cause) : Exception($"The saved player cannot be read: {cause.Message}", cause);
