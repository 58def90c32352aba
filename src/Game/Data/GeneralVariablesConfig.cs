using System.Globalization;
using System.Runtime.Serialization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quorvel.Pinegrove;

/// <summary>The general tuning record. Content writes it as a list of keys and a list of their values.</summary>
[Config, Unique]
public sealed class GeneralVariablesConfig : IComponent
{
    [JsonProperty(Required = Required.Always)]
    private string[]? keys = null;

    [JsonProperty(Required = Required.Always)]
    private JToken[]? values = null;

    [JsonIgnore]
    public Data data = null!;

    public static Data Instance => Contexts.sharedInstance.config.generalVariablesConfig.data;

    [OnDeserialized]
    private void OnDeserialized(StreamingContext context)
    {
        var record = new JObject();
        for (var i = 0; i < keys!.Length; i++)
            record.Add(keys[i], values![i]);
        data = record.ToObject<Data>()!;
        keys = null;
        values = null;
    }

    /// <summary>The tuning values. One that the record does not give is zero or null.</summary>
    public sealed class Data
    {
        public string? test;

        // Energy, generators and boosts
        /// <summary>Seconds for one energy.</summary>
        public float energyRefillDuration;

        /// <summary>Gems for a whole load.</summary>
        public int energyRefillCost;

        /// <summary>Gems for each second that a fire or house still needs.</summary>
        public float generatorDiamondsPerSecond;

        /// <summary>What would cost less is free.</summary>
        public float generatorMinimumFinishCost;

        /// <summary>Days that the boost lasts.</summary>
        public int vipBoostDay;

        // Features that the tutorial opens: the type of each lock and its data
        [JsonProperty("tutorial_lock_shop_type")]
        public string? tutorialLockShopType;

        [JsonProperty("tutorial_lock_shop_data")]
        public string? tutorialLockShopData;

        [JsonProperty("tutorial_lock_minion_book_type")]
        public string? tutorialLockMinionBookType;

        [JsonProperty("tutorial_lock_minion_book_data")]
        public string? tutorialLockMinionBookData;

        [JsonProperty("tutorial_lock_drone_upgrade_type")]
        public string? tutorialLockDroneUpgradeType;

        [JsonProperty("tutorial_lock_drone_upgrade_data")]
        public string? tutorialLockDroneUpgradeData;

        [JsonProperty("tutorial_lock_level_challenge_type")]
        public string? tutorialLockLevelChallengeType;

        [JsonProperty("tutorial_lock_level_challenge_data")]
        public string? tutorialLockLevelChallengeData;

        [JsonProperty("tutorial_lock_quests_type")]
        public string? tutorialLockQuestsType;

        [JsonProperty("tutorial_lock_quests_data")]
        public string? tutorialLockQuestsData;

        [JsonProperty("tutorial_lock_daily_quests_type")]
        public string? tutorialLockDailyQuestsType;

        [JsonProperty("tutorial_lock_daily_quests_data")]
        public string? tutorialLockDailyQuestsData;

        [JsonProperty("tutorial_lock_player_level_type")]
        public string? tutorialLockPlayerLevelType;

        [JsonProperty("tutorial_lock_player_level_data")]
        public string? tutorialLockPlayerLevelData;

        // Tutorial
        [JsonProperty("tutorial_first_quest_id")]
        public string? tutorialFirstQuestId;

        [JsonProperty("tutorial_object_generation_groupId")]
        public string? tutorialObjectGenerationEnableGroupId;

        [JsonProperty("tutorial_first_mission_groupId")]
        public string? tutorialFirstMissionGroupId;

        // Hints that objects give, in seconds
        public float hintCooldownMin;
        public float hintCooldownMax;
        public float hintDurationMin;
        public float hintDurationMax;

        // Global generator and tap charges
        /// <summary>Seconds until the camp has found something.</summary>
        public float globalGeneratorTime;

        [RefersTo(typeof(ActionConfig))]
        public string? globalGeneratorAction;

        [RefersTo(typeof(CurrencyConfigComponent))]
        public string? tapCooldownSpeedUpCostCurrency;
        public int tapCooldownSpeedUpCost;

        // Conversations
        [JsonProperty(Required = Required.Always)]
        [RefersTo(typeof(ConversationConfig))]
        private string rateUsConversationIds = null!;

        [JsonIgnore]
        public string[] rateUsConversationIdList = [];

        [RefersTo(typeof(ConversationConfig))]
        public string? introConversation;

        [JsonProperty(Required = Required.Always)]
        [RefersTo(typeof(ConversationConfig))]
        private string loopedFillerConversations = null!;

        [JsonIgnore]
        public string[] loopedFillerConversationList = [];

        // Gold vault
        /// <summary>The steps at which the vault can be opened. The last is all that it holds.</summary>
        [JsonProperty(Required = Required.Always)]
        private string goldVaultMaxAmounts = null!;
        public int goldVaultUnlockLevel;

        [JsonIgnore]
        public int[] goldVaultMaxAmountsParsed = [];

        // Bubbles, offers, events and orders
        public int dupeUnlockLevel;

        [RefersTo(typeof(ActionConfig))]
        public string? sorryMessageRewardAction;

        /// <summary>Seconds until the shop has other things.</summary>
        public float shopObjectOfferTime;

        [RefersTo(typeof(CurrencyConfigComponent))]
        public string? shopObjectOfferRefreshCurrency;
        public int shopObjectOfferRefreshCurrencyAmount;
        public int eventsUnlockLevel;

        [RefersTo(typeof(ActionConfig))]
        public string? autoGeneratedOrderRewardAction;

        /// <summary>Orders ask for the maker's first chain from this step on.</summary>
        public int autoGeneratedOrderMinT1Level;

        /// <summary>The same for its second chain.</summary>
        public int autoGeneratedOrderMinT2Level;

        /// <summary>How much of the first thing's worth counts towards a thing of the second chain.</summary>
        public float autoGeneratedOrderMinT2Multiplier;

        [OnDeserialized]
        private void OnDeserialized(StreamingContext context)
        {
            loopedFillerConversationList = SplitArray(loopedFillerConversations, static item => item);
            rateUsConversationIdList = SplitArray(rateUsConversationIds, static item => item);
            goldVaultMaxAmountsParsed = SplitArray(goldVaultMaxAmounts, static item => int.Parse(item, CultureInfo.InvariantCulture));
        }

        private static T[] SplitArray<T>(string str, Func<string, T> parser) => [.. str.Split(',', StringSplitOptions.TrimEntries).Select(parser)];
    }
}
