using Newtonsoft.Json;
using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// <summary>The daily bonus: time until the next, the cards laid out and the one picked.</summary>
[Player, Event(Self, Added)]
public sealed class DailyBonusComponent : IComponent
{
    public float remainingTime;
    public bool isReady;
    public List<string>? rewards;
    public int selectedReward;
}

/// <summary>Request: turn a card over.</summary>
[Player]
public sealed class SelectDailyBonusComponent : IComponent
{
    public int index;
    public Vector2 position;
}

/// <summary>One reward that a card may hide.</summary>
[Config]
public sealed class DailyBonusRewardConfig : IComponent
{
    /// <summary>How likely it is dealt, measured against the others.</summary>
    public float weight;

    [RefersTo(typeof(ActionConfig))]
    public string rewardAction;

    public string? imageSprite;
    public string? imageObject;

    [JsonProperty("imageData")]
    private RecordImage? Picture { set => (imageSprite, imageObject) = (value?.Image ?? imageSprite, value?.Object ?? imageObject); }
}
