namespace Quorvel.Pinegrove;

public static partial class Constants
{
    public static class Audio
    {
        private static readonly Dictionary<string, string> ShortKeys = new()
        {
            [Clip.UI_TAP] = "tap",
            [Clip.UI_COLLAPSED] = "collapsed",
            [Clip.NEW_AREA_UNLOCKED] = "new_area_unlocked",
            [Clip.XP_GAINED] = "XP-Gained",
        };

        /// <summary>Resource path of each sound by its key. Most sounds are their own key.</summary>
        public static readonly Dictionary<string, string> Clips = typeof(Clip).GetFields()
            .Select(field => field.GetRawConstantValue()).OfType<string>()
            .ToDictionary(path => ShortKeys.GetValueOrDefault(path, path));

        public static readonly Dictionary<string, List<string>> Groups = new()
        {
            [Group.OBJECT_DISCOVERED] = Group.OBJECT_DISCOVERED_LIST,
            [Group.MINION_AWAKE] = Group.MINION_AWAKE_LIST,
            [Group.MINION_CONFIRM] = Group.MINION_CONFIRM_LIST,
            [Group.ON_MERGE] = Group.ON_MERGE_LIST,
            [Group.DRONE_ATTACK] = Group.DRONE_ATTACK_LIST,
            [Group.ENEMY_SHOOTING] = Group.ENEMY_SHOOTING_LIST,
        };

        /// <summary>Seconds that must pass before a sound, or any of a group, is played again.</summary>
        public static readonly Dictionary<string, float> Durations = new()
        {
            [Group.MINION_AWAKE] = 0.7f,
            [Clip.MINION_HARVESTING_1] = 0.6f,
            [Clip.JUICE_PRODUCTION_COMPLETE] = 1,
            [Clip.JUICE_PRODUCTION_STARTED] = 1,
            [Clip.JUICE_PRODUCTION_RUSHED] = 1,
            [Group.DRONE_ATTACK] = 0.3f,
            [Clip.DRONE_HEAL] = 1.5f,
            [Clip.DRONE_SPEED_BOOST] = 1.5f,
            [Clip.DRONE_LOOT_COLLECTED] = 1.5f,
            [Clip.ENEMY_SHIELD_HIT] = 1,
            [Group.ENEMY_SHOOTING] = 0.5f,
            [Clip.ON_MERGE_4] = 0.4f,
        };

        /// <summary>What is heard when such a price is paid. Energy is spent with each tap, which is heard by what it gives.</summary>
        public static string? GetCurrencySound(string currencyId) => currencyId switch
        {
            Currencies.GEM => Clip.OBJECT_PURCHASED_DIAMONDS,
            Currencies.GOLD => Clip.OBJECT_PURCHASED_GOLD,
            _ => null,
        };

        public static class Clip
        {
            public const float CAMP_BACKGROUND_VOLUME = 0.5f;
            public const float LEVEL_BACKGROUND_CALM_VOLUME = 0.7f;
            public const float LEVEL_BACKGROUND_ALERTED_VOLUME = 0.7f;

            public const string CAMP_BACKGROUND = "Sounds/Music/Background";
            public const string LEVEL_BACKGROUND_CALM = "Sounds/Music/Background-1";
            public const string LEVEL_BACKGROUND_ALERTED = "Sounds/Music/Background-2";
            public const string UI_TAP = "Sounds/Camp/UI/UI-Tap";
            public const string UI_COLLAPSED = "Sounds/Camp/UI/UI-Collapsed";
            public const string CAMP_OBJECT_DISCOVERED_1 = "Sounds/Camp/General/Object-Discovered-1";
            public const string CAMP_OBJECT_DISCOVERED_2 = "Sounds/Camp/General/Object-Discovered-2";
            public const string CAMP_OBJECT_DISCOVERED_3 = "Sounds/Camp/General/Object-Discovered-3";
            public const string DAILY_QUEST_COMPLETED = "Sounds/Camp/General/Daily-Quest-Completed";
            public const string DAILY_QUEST_REQUIREMENTSMET = "Sounds/Camp/General/Daily-Quest-requirementsmet";
            public const string NEW_AREA_UNLOCKED = "Sounds/Camp/General/New-Area-Unlocked";
            public const string FOG_DISSIPATING = "Sounds/Camp/General/Fog-Dissipating";
            public const string XP_GAINED = "Sounds/Camp/General/XP-Gained";
            public const string GOLD_GAINED = "Sounds/Camp/General/Gold-Gained";
            public const string BUBBLE_TAP = "Sounds/Camp/General/Bubble-Tap";
            public const string LEVEL_STARTING = "Sounds/Camp/General/Level-Starting";
            public const string MINION_AWAKE_1 = "Sounds/Camp/Minions/Minion-Awake-1";
            public const string MINION_AWAKE_2 = "Sounds/Camp/Minions/Minion-Awake-2";
            public const string MINION_CONFIRM_1 = "Sounds/Camp/Minions/Minion-Confirm-1";
            public const string MINION_CONFIRM_2 = "Sounds/Camp/Minions/Minion-Confirm-2";
            public const string MINION_HARVESTING_1 = "Sounds/Camp/Minions/Minion-Harvesting-1";
            public const string CHEST_OPENED_1 = "Sounds/Camp/Objects/Chest-Opened-1";
            public const string CHEST_OPENED_2 = "Sounds/Camp/Objects/Chest-Opened-2";
            public const string CHEST_OPENED_3 = "Sounds/Camp/Objects/Chest-Opened-3";
            public const string JUICE_PRODUCTION_COMPLETE = "Sounds/Camp/Objects/Juice-Production-Complete";
            public const string JUICE_PRODUCTION_STARTED = "Sounds/Camp/Objects/Juice-Production-Started";
            public const string JUICE_PRODUCTION_RUSHED = "Sounds/Camp/Objects/Juice-Production-Rushed";
            public const string MINION_BELL_USED = "Sounds/Camp/Objects/Minion-Bell-Used";
            public const string OBJECT_PICKED_UP = "Sounds/Camp/Objects/Object-Picked-Up";
            public const string OBJECT_PLACED = "Sounds/Camp/Objects/Object-Placed";
            public const string ON_MERGE_1 = "Sounds/Camp/Objects/On-Merge-1";
            public const string ON_MERGE_2 = "Sounds/Camp/Objects/On-Merge-2";
            public const string ON_MERGE_3 = "Sounds/Camp/Objects/On-Merge-3";
            public const string ON_MERGE_4 = "Sounds/Camp/Objects/On-Merge-4";
            public const string OBJECT_PURCHASED_GOLD = "Sounds/Camp/Shop/Object-Purchased.Gold";
            public const string OBJECT_PURCHASED_DIAMONDS = "Sounds/Camp/Shop/Object-Purchased.Diamonds";
            public const string OBJECT_SOLD = "Sounds/Camp/Shop/Object-Sold";
            public const string GENERATOR_OBJECT_COLLECTED = "Sounds/Camp/Objects/O-Generator-Object-Collected";
            public const string LEVEL_WON = "Sounds/Drone/Level/Won";
            public const string LEVEL_LOST = "Sounds/Drone/Level/Lost";
            public const string LEVEL_STARTED = "Sounds/Drone/Level/Started";
            public const string DRONE_START = "Sounds/Drone/Drone/Start";
            public const string DRONE_ATTACK_1 = "Sounds/Drone/Drone/Attack-1";
            public const string DRONE_ATTACK_2 = "Sounds/Drone/Drone/Attack-2";
            public const string DRONE_DEATH = "Sounds/Drone/Drone/Death";
            public const string DRONE_LOOT_COLLECTED = "Sounds/Drone/Drone/Loot-Collected";
            public const string DRONE_HEAL = "Sounds/Drone/Drone/Heal";
            public const string DRONE_SPEED_BOOST = "Sounds/Drone/Drone/Speed-Boost";
            public const string DRONE_FLY = "Sounds/Drone/Drone/Fly";
            public const string ENEMY_SHIELD_HIT = "Sounds/Drone/Enemies/Shield-Hit";
            public const string ENEMY_ALERTED = "Sounds/Drone/Enemies/Alerted";
            public const string ENEMY_WALK_1 = "Sounds/Drone/Enemies/Walk-1";
            public const string ENEMY_WALK_2 = "Sounds/Drone/Enemies/Walk-2";
            public const string ENEMY_WALK_3 = "Sounds/Drone/Enemies/Walk-3";
            public const string ENEMY_RUN_1 = "Sounds/Drone/Enemies/Run-1";
            public const string ENEMY_RUN_2 = "Sounds/Drone/Enemies/Run-2";
            public const string ENEMY_RUN_3 = "Sounds/Drone/Enemies/Run-3";
            public const string ENEMY_SHOOTING_1 = "Sounds/Drone/Enemies/Shooting-Bullet-1";
            public const string ENEMY_SHOOTING_2 = "Sounds/Drone/Enemies/Shooting-Bullet-2";
            public const string ENEMY_SHOOTING_3 = "Sounds/Drone/Enemies/Shooting-Bullet-3";
            public const string ENEMY_DEATH = "Sounds/Drone/Enemies/Enemy-Death";
            public const string ENEMY_BIG_ALERTED = "Sounds/Drone/Enemies/Big-Alerted";
            public const string ENEMY_REVIVED = "Sounds/Drone/Enemies/Revived";
        }

        /// <summary>Sounds of which any one may be played.</summary>
        public static class Group
        {
            public const string OBJECT_DISCOVERED = "discovery";
            public const string MINION_AWAKE = "minion_awake";
            public const string MINION_CONFIRM = "minion_confirm";
            public const string ON_MERGE = "on_merge";
            public const string DRONE_ATTACK = "drone_attack";
            public const string ENEMY_SHOOTING = "enemy_shooting";

            public static readonly List<string> OBJECT_DISCOVERED_LIST =
                [Clip.CAMP_OBJECT_DISCOVERED_1, Clip.CAMP_OBJECT_DISCOVERED_2, Clip.CAMP_OBJECT_DISCOVERED_3];
            public static readonly List<string> MINION_AWAKE_LIST = [Clip.MINION_AWAKE_1, Clip.MINION_AWAKE_2];
            public static readonly List<string> MINION_CONFIRM_LIST = [Clip.MINION_CONFIRM_1, Clip.MINION_CONFIRM_2];
            public static readonly List<string> ON_MERGE_LIST =
                [Clip.ON_MERGE_1, Clip.ON_MERGE_2, Clip.ON_MERGE_3, Clip.ON_MERGE_4];
            public static readonly List<string> DRONE_ATTACK_LIST = [Clip.DRONE_ATTACK_1, Clip.DRONE_ATTACK_2];
            public static readonly List<string> ENEMY_SHOOTING_LIST =
                [Clip.ENEMY_SHOOTING_1, Clip.ENEMY_SHOOTING_2, Clip.ENEMY_SHOOTING_3];
        }
    }
}
