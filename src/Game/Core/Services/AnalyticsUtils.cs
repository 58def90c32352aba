namespace Quorvel.Pinegrove;

/// <summary>What happens in play, told in one call for each kind of event. Nobody keeps the events yet.</summary>
public static class AnalyticsUtils
{
    /// <summary>Adds the fields that all events have in common.</summary>
    public static void InitializePayload() { }

    public static void SendMergeEvent(GameEntity merge) { }

    public static void SendOutOfEnergyEvent(string step) { }

    public static void SendDeviceInfoEvent() { }

    public static void SendStoreFunnelEvent(string storeType, string type, string? itemId, string screen) { }

    public static void SendDiscoverEvent(string objectId) { }

    public static void SendUIEvent(string type, string screen) { }

    public static void SendDialogEvent(string dialogueId, string step, float timeSpent, string? choiceIndex, bool skipped) { }

    public static void SendPingEvent() { }

    public static void SendEconEarnEvent(string currency, string type, double amount, string? itemId) { }

    public static void SendEconSpendEvent(string currency, string type, double amount, string? itemId) { }

    public static void SendSplitEvent(string currency, double amount, string itemId) { }

    public static void SendStorageEvent(string action, string itemId) { }

    public static void SendChestEvent(string status, GameEntity chest) { }

    public static void SendTutorialFunnelEvent(string? groupId, string stepId, float timeSpent) { }

    /// <summary>The time is in seconds since the start of the game.</summary>
    public static void SendLoadEvent(string step, float time) { }

    public static void SendStoragePathEvent() { }

    public static void SendConversationEvent(ConfigEntity conversation, string step) { }

    public static void SendTaskProgressEvent(string type, string conversationId, string taskId) { }

    public static void SendLevelUpEvent(int level) { }

    public static void SendLevelProgressEvent(int gainedXp) { }

    public static void SendDailyRewardEvent(string step, string rewardId, string currency, int amount) { }

    public static void SendGoldVaultEvent(string step) { }

    public static void SendEnergyBoosterEvent(string step, float duration, int actionCount) { }

    public static void SendEventEndgameEvent(string stageId, CampSessionComponent.Data session) { }

    public static void SendEventStartEvent(string stageId) { }

    public static void SendEventRewardEvent(string eventId, int tier) { }

    public static void SendEventFunnelEvent(string eventId, string step) { }

    public static void SendOrderProgressEvent(string type, IReadOnlyDictionary<string, int>? content) { }
}
