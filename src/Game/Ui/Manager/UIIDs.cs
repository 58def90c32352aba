namespace Quorvel.Pinegrove;

/// <summary>The ids of all screens.</summary>
public static class UIIDs
{
    public static class Panels
    {
        public const string CURRENCY = "currency_panel";
        public const string SELECTED_OBJECT = "selected_object_panel";
        public const string CAMP = "camp_panel";
        public const string TASKS = "tasks_panel";
        public const string EVENT_PROGRESSION = "event_progression_panel";
        public const string TOP_BUTTONS = "top_buttons_panel";
    }

    public static class Popups
    {
        public const string SHOP = "shop_popup";
        public const string GENERATOR = "generator_popup";
        public const string FINISH_GENERATOR = "finish_generator_popup";
        public const string LEVEL_UP = "level_up_popup";
        public const string OUT_OF_ENERGY = "out_of_energy_popup";
        public const string CHAIN_INFO = "chain_info_popup";
        public const string SETTINGS = "settings_popup";
        public const string RATE_US = "rate_us";
        public const string CHEST_OPENING = "chest_opening_popup";
        public const string CONVERSATIONS = "conversations_popup";
        public const string CONVERSATION_REWARD = "conversation_reward_popup";
        public const string OUT_OF_TAP = "out_of_tap_popup";
        public const string TIMED_CHEST = "timed_chest_popup";
        public const string TIMED_CHEST_UNLOCK = "timed_chest_unlock_popup";
        public const string PREMIUM_LAND = "premium_land_popup";
        public const string DAILY_BONUS = "daily_bonus_popup";
        public const string GOLD_VAULT = "gold_vault_popup";
        public const string SPLIT_OBJECT = "split_object_popup";
        public const string OBJECT_STORAGE = "object_storage_popup";
        public const string SORRY_MESSAGE = "sorry_message_popup";
        public const string UNLOCK_DUPE = "unlock_dupe_popup";
        public const string GAME_EVENT = "game_event_popup";
        public const string BUY_GAME_EVENT_REWARDS = "buy_game_event_rewards_popup";
        public const string ORDER_BOARD = "order_board_popup";
        public const string GENERIC = "generic_popup";
        public const string LOADING = "loading_popup";
        public const string DIALOGUE = "dialogue_popup";
    }
}
