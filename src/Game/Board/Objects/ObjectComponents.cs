using System.Runtime.Serialization;
using Newtonsoft.Json;
using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// An object on the board.
[Game, Event(Any, Added)]
public sealed class CampObjectComponent : IComponent;

/// The object can take part in play: it is not dead, sold, stored or waiting.
[Game]
public sealed class InteractableComponent : IComponent;

/// The object came into being since the last clean-up.
[Game]
public sealed class NewObjectComponent : IComponent;

/// The object drops onto the camp from above.
[Game, Event(Self, Added)]
public sealed class CampDropComponent : IComponent;

/// The object glides to a place.
[Game]
public sealed class MoveToPositionComponent : IComponent
{
    public Vector3 startWorldPosition;
    public Vector3 targetWorldPosition;
    public float currentDuration;
    public float duration;
    public bool checkMerge;
    public bool spawnAnimation;
}

/// The object says something now and then: text, seconds until it does, seconds it is shown.
[Game, Event(Self, Added)]
public sealed class HintComponent : IComponent
{
    public string text;
    public float cooldown;
    public float duration;
}

/// The merge chain of an object and its place in it.
[Config]
public sealed class ObjectChain : IComponent
{
    [EntityIndex]
    public string id;
    public int level;
}

/// Shown level, prices and hint of an object.
[Config]
public sealed class ObjectConfig : IComponent
{
    public int level;
    public double levelStageRewardCost;
    public string? levelStageRewardCostCurrency;
    public double sellCost;
    public string? sellCostCurrency;
    public string? hint;
}

/// Groups that the object belongs to, written as a comma list.
[Config]
public sealed class ObjectTag : IComponent
{
    [JsonProperty(Required = Required.Always)]
    private string tag = null!;

    public string[] tags;

    [OnDeserialized]
    private void OnDeserialized(StreamingContext context) => tags = tag.Split(',', StringSplitOptions.TrimEntries);
}
