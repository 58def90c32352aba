using System.Runtime.Serialization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quorvel.Pinegrove;

/// <summary>A quest: what it counts, how far, what it pays and what follows.</summary>
[Config]
public sealed class QuestConfig : IComponent
{
    [JsonProperty(Required = Required.Always)]
    private string type = null!;

    [JsonProperty]
    private JToken? data = null;

    public int goal;

    [RefersTo(typeof(ActionConfig))]
    public string? rewardAction;

    /// <summary>Null at the end of a chain; an empty list ends it without a side quest to follow.</summary>
    [RefersTo(typeof(QuestConfig))]
    public string[]? nextQuestIds;
    public bool isChainStart;
    public string? imageSprite;
    public string? imageObject;

    /// <summary>The villager who asks, when the quest leads to no talk.</summary>
    public string? writer;

    [JsonIgnore]
    public ComponentInfo questClassInfo;

    [JsonProperty("imageData")]
    private RecordImage? Picture { set => (imageSprite, imageObject) = (value?.Image ?? imageSprite, value?.Object ?? imageObject); }

    /// <summary>A new component of the quest's kind, filled as the record says.</summary>
    public IComponent GetDataClone() => questClassInfo.Create(data);

    [OnDeserialized]
    private void OnDeserializedMethod(StreamingContext context) => questClassInfo = QuestTypeLookup.GetInfo(type);
}
