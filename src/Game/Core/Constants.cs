using System.Globalization;

namespace Quorvel.Pinegrove;

/// <summary>The fixed values of the game, grouped by what they are for. Times are in seconds.</summary>
public static partial class Constants
{
    public static partial class Game
    {
        public const string CAMP_STAGE = "camp_3";
        public static readonly Vector2 REFERENCE_RESOLUTION = Screen.Reference;
        public const float POSSIBLE_MERGE_ANIMATION_TIME = 1;
        public const float MERGE_ANIMATION_TIME = 0.1f;
        public const float MOVE_TO_GRID_TIME = 0.15f;
        public const float SPAWN_OBJECT_TIME = 0.5f;
        public const float MERGE_ANIMATION_SCALE_FACTOR = 0.15f;
        public const float MERGE_NON_GRID_RADIUS = 0.5f;
        public const float FOCUS_TIME = 0.65f;
        public const float FOCUS_ZOOM = 0.5f;
        public const float DROP_FOCUS_TIME = 0.5f;
        public const int GLOBAL_GENERATOR_ENERGY_COST = 1;
        public const int MERGE_COUNT = 2;
        public const int SHOW_LOCKED_LEVEL_TEXT = 3;
        public const float MERGE_HINT_WAIT_TIME = 4;
        public const float DAILY_REWARD_DURATION = 86400;
        public const int DAILY_REWARD_OPTION_COUNT = 9;
        public const float ZOOM = 1.2f;
        public const string OBJECT_STORAGE_CONFIG = "object_storage_config";

        /// <summary>Event of the framework's bus: "newStepId" and "newGroupId" tell how far the tutorial has come.</summary>
        public const string TUTORIAL_STEP_CHANGED = "TutorialStepChanged";

        /// <summary>Where the tutorial's progress is kept.</summary>
        public const string TUTORIAL_DATA = "tutorial_service_data";

        /// <summary>Setting: the save is of an older version, and the stage has still to hear of it.</summary>
        public const string GAME_UPDATED = "game_updated";

        /// <summary>Setting: the camp shows the rewards of the live event that has ended.</summary>
        public const string SHOW_EVENT_REWARDS = "show_event_rewards";
    }

    public static partial class Camera
    {
        public static readonly Vector3 DEFAULT_POSITION = new(0, 0, -10);
        public const float CAMERA_DEFAULT_SIZE = 8.33f;
        public const float PAN_SPEED = 50;
        public static readonly Vector2 PAN_VIEWPORT_AREA = new(0.35f, 0.35f);
    }

    public static class Input
    {
        public const float TAP_MAX_TIME = 0.5f;

        /// <summary>Seconds from the end of one tap to the end of the next, as for a double click.</summary>
        public const float DOUBLE_TAP_TIME = 0.5f;
    }

    public static partial class UI
    {
        public const string CONVERSATION_UNLOCKED_BADGE_ID = "ConversationUnlocked";

        public static readonly Color FLOATING_TEXT_COLOR = Color.FromHex("5E78BD");

        /// <summary>Tags that show a sprite inside a text.</summary>
        public static class SpriteTags
        {
            public const string RICH_TEXT_S = "<sprite name=\"";
            public const string RICH_TEXT_E = "\">";

            public static string GetRichText(string name) => RICH_TEXT_S + name + RICH_TEXT_E;

            /// <summary>The sprite of a currency; nothing for a currency without a record.</summary>
            public static string GetCurrencyRichText(string currencyId) =>
                ConfigManager.GetConfigEntity(currencyId)?.currencyConfig.textSprite is { } sprite ? GetRichText(sprite) : "";

            public static string FormatCurrency(string currencyId, double amount) =>
                string.Create(CultureInfo.InvariantCulture, $"{GetCurrencyRichText(currencyId)}{amount}");
        }
    }

    /// <summary>Pages of the game's makers, and where players write to them.</summary>
    public static class Links
    {
        public const string COMMUNITY = "/community";

        /// <summary>The game's page, where players rate it.</summary>
        public const string STORE_PAGE = "/game";
        public const string SUPPORT_ADDRESS = "support@hollowmarch.example";
    }

    public static class App
    {
        /// <summary>File of the save database.</summary>
        public const string DB_NAME = "brak_db";
    }

    public static class Currencies
    {
        public const string GOLD = "gold";
        public const string GEM = "gem";
        public const string ENERGY = "energy";
    }

    /// <summary>Keys of the stored settings.</summary>
    public static class DBKeys
    {
        public const string NOTIFICATION_ENABLE = "notification_enabled";
        public const string NOTIFICATION_STATE = "notification_active";

        /// <summary>What the game's own store has sold and not yet seen delivered.</summary>
        public const string STORE_PURCHASES = "store_purchases";
    }

    /// <summary>Products that the game knows by name.</summary>
    public static class Shop
    {
        public const string VIP_BOOST = "vip_boost";
        public const string GOLD_VAULT = "gold_vault_iap";
    }
}
