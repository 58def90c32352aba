using System.Runtime.Serialization;
using Newtonsoft.Json;

namespace Quorvel.Pinegrove;

/// <summary>A live event: stage, dates in epoch seconds, reward track and notifications.</summary>
[Config]
public sealed class EventConfigComponent : IComponent
{
    public string? popupBackPrefab;
    public string? popupFrontPrefab;
    public string? iconPrefab;

    [RefersTo(typeof(StageConfigComponent))]
    public string stageId;

    [JsonProperty("teaserDateEpochAndroid")]
    public int teaserDateEpoch;

    [JsonProperty("eventStartDateAndroid")]
    public int eventStartDate;

    [JsonProperty("eventEndDateAndroid")]
    public int eventEndDate;

    /// <summary>Seconds from one time to the next of an event that comes again and again; 0 for one that does not.</summary>
    [JsonProperty]
    private int repeatAfter { get; set; }

    [JsonProperty(Required = Required.Always)]
    [RefersTo(typeof(ActionConfig))]
    private string[] rewardActions = [];

    [JsonProperty]
    private int[] rewardRequirements = [];

    [JsonProperty]
    private int[] buyGemCosts = [];

    public RewardData[] rewards;
    public string? beforeStartingNotificationTitle;
    public string? beforeStartingNotificationText;
    public string? startedNotificationTitle;
    public string? startedNotificationText;
    public string? beforeEndNotificationTitle;
    public string? beforeEndNotificationText;
    public string? endedNotificationTitle;
    public string? endedNotificationText;

    /// <summary>Seconds from the event's first time to the present one. The packs that are sold with it come as much later.</summary>
    internal int Delay { get; private set; }

    /// <summary>One step of the reward track; the points come on top of those of the steps before.</summary>
    public struct RewardData
    {
        public string actionId;
        public int requirement;
        public int buyGemCost;
    }

    /// <summary>Moves the dates of an event that comes again to its present or next time.</summary>
    public void Return(long now)
    {
        if (repeatAfter <= 0 || now < eventEndDate)
            return;
        var later = ((now - eventEndDate) / repeatAfter + 1) * repeatAfter;
        if (eventEndDate + later > int.MaxValue)
            return;
        Delay += (int)later;
        teaserDateEpoch += (int)later;
        eventStartDate += (int)later;
        eventEndDate += (int)later;
    }

    [OnDeserialized]
    private void OnDeserialized(StreamingContext context) =>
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
