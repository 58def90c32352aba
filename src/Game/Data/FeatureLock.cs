using Newtonsoft.Json;

namespace Quorvel.Pinegrove;

/// <summary>The features of the game that stay closed until the tutorial opens them.</summary>
public static class FeatureLock
{
    private static readonly PerRun<Dictionary<Feature, LockedGameFeature>> Locks = new(static () => []);

    public enum Feature
    {
        Shop = 0,
        MinionBook = 1,
        DroneUpgrade = 2,
        LevelChallenge = 3,
        Quests = 4,
        DailyQuests = 5,
        PlayerLevel = 6,
    }

    public static LockedGameFeature Get(Feature feature) => Locks.Value[feature];

    /// <summary>Makes the locks, once in a run and after the player has been loaded.</summary>
    public static void Initialize(ITutorialProgress tutorial)
    {
        var general = GeneralVariablesConfig.Instance;
        Add(Feature.Shop, general.tutorialLockShopType, general.tutorialLockShopData);
        Add(Feature.MinionBook, general.tutorialLockMinionBookType, general.tutorialLockMinionBookData);
        Add(Feature.DroneUpgrade, general.tutorialLockDroneUpgradeType, general.tutorialLockDroneUpgradeData);
        Add(Feature.LevelChallenge, general.tutorialLockLevelChallengeType, general.tutorialLockLevelChallengeData);
        Add(Feature.Quests, general.tutorialLockQuestsType, general.tutorialLockQuestsData);
        Add(Feature.DailyQuests, general.tutorialLockDailyQuestsType, general.tutorialLockDailyQuestsData);
        Add(Feature.PlayerLevel, general.tutorialLockPlayerLevelType, general.tutorialLockPlayerLevelData);

        void Add(Feature feature, string? type, string? data) => Locks.Value.Add(feature, Create(feature.ToString(), type, data, tutorial));
    }

    private static LockedGameFeature Create(string id, string? type, string? data, ITutorialProgress tutorial)
    {
        if (type != "Tutorial")
            return new LockedGameFeature(id, isUnlocked: true);
        var condition = JsonConvert.DeserializeObject<TutorialLockedFeature.Data>(data ?? "")
            ?? throw new JsonException($"The lock of {id} names no part of the tutorial.");
        return new TutorialLockedFeature(id, condition, tutorial);
    }
}
