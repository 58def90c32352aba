using System.Runtime.Serialization;
using Newtonsoft.Json;

namespace Quorvel.Pinegrove;

/// <summary>A live event: stage, dates in epoch seconds, reward track and notifications.</summary>
[Config]
public sealed partial class EventConfigComponent : IComponent
{
    public const string Icon = "Prefabs/Events/icon";
    public const string Scene = "Prefabs/Events/scene";
    public const string Words = "Prefabs/Events/words";

    /// <summary>Templates; a record that leaves them out gets those that all events share.</summary>
    public string? popupBackPrefab = Scene;
    public string? popupFrontPrefab = Words;
    public string? iconPrefab = Icon;

    [RefersTo(typeof(StageConfigComponent))]
    public string stageId;

    [JsonProperty("teaserDateEpochAndroid")]
    public int teaserDateEpoch;

    [JsonProperty("eventStartDateAndroid")]
    public int eventStartDate;

    [JsonProperty("eventEndDateAndroid")]
    public int eventEndDate;

    [JsonProperty(Required = Required.Always)]
    [RefersTo(typeof(ActionConfig))]
    private string[] rewardActions = [];

    [JsonProperty]
    private int[] rewardRequirements = [];

    /// <summary>Gems for each step that was missed.</summary>
    [JsonProperty]
    private int[] buyGemCosts = [];

    /// <summary>Objects of the event from small to grand. They decorate its icon and its popup.</summary>
    [JsonProperty]
    [RefersTo(typeof(GridObjectComponent))]
    private string[] things = [];

    public RewardData[] rewards;
    public string? beforeStartingNotificationTitle;
    public string? beforeStartingNotificationText;
    public string? startedNotificationTitle;
    public string? startedNotificationText;
    public string? beforeEndNotificationTitle;
    public string? beforeEndNotificationText;
    public string? endedNotificationTitle;
    public string? endedNotificationText;

    /// <summary>One step of the reward track; the points come on top of those of the steps before.</summary>
    public struct RewardData
    {
        public string actionId;
        public int requirement;
        public int buyGemCost;
    }

    /// <summary>The villager who receives the players, like "wick".</summary>
    [JsonProperty]
    public string? host { get; private set; }

    /// <summary>The ground of the event's sign, a picture of the interface.</summary>
    [JsonProperty]
    public string medal { get; private set; } = "button-round";

    [JsonProperty]
    public EventWords words { get; private set; } = new();

    /// <summary>One of the event's objects, or its grandest.</summary>
    public string? Thing(int index) => things.Length == 0 ? null : things[Math.Min(index, things.Length - 1)];

    [OnDeserialized]
    private void OnDeserialized(StreamingContext context)
    {
        if (Math.Min(rewardRequirements.Length, buyGemCosts.Length) < rewardActions.Length)
            throw new JsonSerializationException("rewardRequirements and buyGemCosts need as many entries as rewardActions");
        rewards =
        [
            .. rewardActions.Select((action, i) => new RewardData
            {
                actionId = action,
                requirement = rewardRequirements[i],
                buyGemCost = buyGemCosts[i],
            }),
        ];
    }
}

/// <summary>What the screens of a live event say. Whatever a record leaves out suits any event.</summary>
public sealed class EventWords
{
    public string go = "Let's go";

    /// <summary>What fills the reward track.</summary>
    public string points = "points";

    public string started = "Come and go as you like. The gifts come when the event ends.";
    public string storyEnd = "All stories are told.\nWhat you have collected is safe until the gifts are opened.";
    public string ended = "Whatever you have earned is waiting here for you.";

    /// <summary>Said when the event has ended and the player has earned nothing there.</summary>
    public string endedWithout = "This one went by quietly. There will be others.";
    public string noConnection = "Somebody is looking for a clock.\nIt will not take long.";

    /// <summary>Some gifts were not reached and can still be bought: what has happened, and two ways to feel fine about it.</summary>
    public string missed = "Some gifts are still out there.";
    public string comfort = "Either is fine. There will be other gifts.";
    public string leave = "Leave them";
}
