/*
 * Keeps the strings of the analytics in one place, so that the code that sends them and the code
 * that compares them can share a spelling. The values are what counts outside the program:
 * renaming a constant changes nothing in the recorded data, while changing its string starts a new
 * series beside the old one.
 */
namespace Quorvel.Pinegrove;

public static partial class Constants
{
    /// <summary>Names of the analytics events, their parameters and the steps of their funnels.</summary>
    public static class Analytics
    {
        /// <summary>Seconds between two signs of life.</summary>
        public const float pingTime = 20;

        /// <summary>
        /// Being const, the strings are compiled into the code that uses them; another assembly
        /// sees a changed value only once it is rebuilt.
        /// </summary>
        public const string MERGE = "merge";
        public const string PING = "ping";
        public const string ECON_EARN = "econ_earn";
        public const string ECON_SPEND = "econ_spend";
        public const string SPLIT = "split";
        public const string STORAGE = "storage";
        public const string CHEST = "chest";
        public const string UI = "ui";
        public const string DIALOG = "dialog";
        public const string TUTORIAL_FUNNEL = "tutorial_funnel";
        public const string STORE_FUNNEL = "store_funnel";
        public const string DISCOVER = "discover";
        public const string DEVICE_INFO = "device_info";
        public const string LOAD = "load";
        /// <summary>
        /// The string is not the constant's name in small letters, so search recorded data for
        /// ooe_funnel. It ends in _funnel like the tutorial, store and event funnels, though the
        /// name here does not show it.
        /// </summary>
        public const string OUT_OF_ENERGY = "ooe_funnel";
        public const string STORAGE_PATH = "storage_path";
        public const string TASK_PROGRESS = "task_progress";
        public const string ORDER_PROGRESS = "order_progress";
        public const string CONVERSATION_PROGRESS = "conversation_progress";
        public const string PLAYER_LEVEL = "player_level";
        public const string LEVEL_EXPERIENCE = "level_experience";
        public const string LEVEL_UP = "level_up";
        public const string LEVEL_PROGRESS = "level_progress";
        public const string ACTIVE_CONVERSATIONS = "active_conversations";
        public const string MS_TIMESTAMP = "ms_timestamp";
        public const string FPS = "fps";
        public const string GEM_AMOUNT = "gem_amount";
        public const string GOLD_AMOUNT = "gold_amount";
        public const string ENERGY_AMOUNT = "energy_amount";
        public const string CONNECTION_TYPE = "connection_type";
        public const string AVAILABLE_TILES = "available_tiles";
        public const string OCCUPIED_TILES = "occupied_tiles";
        public const string BATTERY_LEVEL = "batery_level";
        /// <summary>
        /// A string of its own beside player_level; the two are not interchangeable.
        /// </summary>
        public const string LEVEL = "level";
        public const string DAILY_REWARD = "daily_reward";
        public const string PIGGY_VAULT = "piggy_vault";
        public const string ENERGY_BOOSTER = "energy_booster";
        /// <summary>
        /// The suffix _ACTION is only in the constant's name; the strings are plain "put" and
        /// "remove".
        /// </summary>
        public const string PUT_ACTION = "put";
        public const string REMOVE_ACTION = "remove";
        /// <summary>
        /// The prefix is not part of the string, which is "extra_storage" and not
        /// "econ_spend_extra_storage".
        /// </summary>
        public const string ECON_SPEND_EXTRA_STORAGE = "extra_storage";
        /// <summary>
        /// In this group the prefix does belong to the string, so "event_start" here and the
        /// "start" of START_STEP below are different values.
        /// </summary>
        public const string EVENT_FUNNEL = "event_funnel";
        public const string EVENT_REWARD = "event_reward";
        public const string EVENT_START = "event_start";
        public const string EVENT_ENDGAME = "event_endgame";
        /// <summary>
        /// From here on the names end in _STEP and the strings do not. Words as common as "click"
        /// or "start" say little by themselves, so a step needs its funnel beside it to be
        /// understood.
        /// </summary>
        public const string AVAILABLE_STEP = "available";
        public const string VISIBLE_STEP = "visible";
        public const string CLICK_STEP = "click";
        public const string PICK_STEP = "pick";
        public const string BUY_STEP = "buy";
        public const string START_STEP = "start";
        public const string FINISH_STEP = "finish";
        public const string PRE_EVENT_STEP = "pre_event";
        /// <summary>
        /// The two answers to a confirmation are separate steps; there is no plain "confirm" among
        /// them.
        /// </summary>
        public const string CONFIRM_OKAY_STEP = "confirm_okay";
        public const string CONFIRM_CANCEL_STEP = "confirm_cancel";
        public const string OFFLINE_STEP = "offline";
        public const string SUCCESS_STEP = "success";
        public const string RECEIVE_STEP = "receive";
        public const string COMPLETE_STEP = "complete";
    }
}
