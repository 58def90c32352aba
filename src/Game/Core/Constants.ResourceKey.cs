namespace Quorvel.Pinegrove;

public static partial class Constants
{
    /// <summary>The configuration files, and what is worked out once they are loaded.</summary>
    public static class ResourceKey
    {
        public const string DATA_FOLDER = "Data/";
        public const string GAME_DATA_FOLDER = "Data/GameData/";
        public const string CAMP_OBJECTS_DATA = "Data/GameData/CampObjects";
        public const string CURRENCY_DATA = "Data/GameData/Currencies";
        public const string ACTIONS_DATA = "Data/GameData/Actions";
        public const string GENERAL = "Data/GameData/General";
        public const string QUESTS = "Data/GameData/Quests";
        public const string SHOP_PRODUCTS = "Data/GameData/ShopProducts";
        public const string LOCAL_NOTIFICATIONS = "Data/GameData/LocalNotification";
        public const string PLAYER_LEVELS = "Data/GameData/PlayerLevels";
        public const string STAGES = "Data/GameData/Stages";
        public const string STAGE_QUESTS = "Data/GameData/StageQuests";
        public const string TILES = "Data/GameData/Tiles";
        public const string CONVERSATIONS = "Data/GameData/Conversations";
        public const string DAILY_BONUSES = "Data/GameData/DailyBonuses";
        public const string OBJECT_STORAGE_PRICES = "Data/GameData/ObjectStoragePrices";
        public const string CAMP_OBJECT_PRICES = "Data/GameData/CampObjects-ShopPrices";
        public const string GAME_EVENTS = "Data/GameData/GameEvents";

        /// <summary>In the order of loading.</summary>
        public static readonly DataFile[] DATA_FILES =
        [
            new(CAMP_OBJECTS_DATA, ProcessBoardObjects),
            new(ACTIONS_DATA),
            new(CURRENCY_DATA),
            new(GENERAL),
            new(QUESTS, ProcessQuests),
            new(SHOP_PRODUCTS),
            new(LOCAL_NOTIFICATIONS),
            new(PLAYER_LEVELS),
            new(STAGES),
            new(STAGE_QUESTS),
            new(TILES),
            new(CONVERSATIONS),
            new(DAILY_BONUSES),
            new(OBJECT_STORAGE_PRICES),
            new(CAMP_OBJECT_PRICES),
            new(GAME_EVENTS),
        ];

        /// <summary>A configuration file, and what is done with the records that it created.</summary>
        public readonly struct DataFile(string path, Action<List<ConfigEntity>>? postFunction = null)
        {
            public readonly string path = path;
            public readonly Action<List<ConfigEntity>>? postFunction = postFunction;
        }

        /// <summary>Tells each object which one merges into it.</summary>
        public static void ProcessBoardObjects(List<ConfigEntity> records)
        {
            foreach (var record in records)
            {
                if (record.FindNext() is { } next)
                    ConfigManager.GetConfigEntity(next)?.AddSplitResultConfig(record.id.value);
            }
        }

        /// <summary>Tells each quest which chain it belongs to.</summary>
        public static void ProcessQuests(List<ConfigEntity> records)
        {
            foreach (var record in records)
            {
                // A quest whose description was at fault is there without it.
                if (record.hasQuestConfig && record.questConfig.isChainStart)
                    QuestChain(record, record.id.value);
            }
        }

        /// <summary>Marks a quest and all that follow it. A quest that two chains lead to stays with the first.</summary>
        public static void QuestChain(ConfigEntity record, string chainId)
        {
            if (record.hasQuestChain || !record.hasQuestConfig)
                return;
            record.ReplaceQuestChain(chainId);
            foreach (var next in record.questConfig.nextQuestIds ?? [])
            {
                if (ConfigManager.TryGetConfigEntity(next, out var nextRecord))
                    QuestChain(nextRecord, chainId);
            }
        }
    }
}
