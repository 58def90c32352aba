using System.Runtime.Serialization;
using Newtonsoft.Json;
using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// <summary>An object on the board.</summary>
[Game, Event(Any, Added)]
public sealed class CampObjectComponent : IComponent;

/// <summary>The object can take part in play: it is not dead, sold, stored or waiting.</summary>
[Game]
public sealed class InteractableComponent : IComponent;

/// <summary>The object came into being since the last clean-up.</summary>
[Game]
public sealed class NewObjectComponent : IComponent;

/// <summary>The object drops onto the camp from above.</summary>
[Game, Event(Self, Added)]
public sealed class CampDropComponent : IComponent;

/// <summary>The object glides to a place.</summary>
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

/// <summary>The object says something now and then: text, seconds until it does, seconds it is shown.</summary>
[Game, Event(Self, Added)]
public sealed class HintComponent : IComponent
{
    public string text;
    public float cooldown;
    public float duration;
}

/// <summary>The merge chain of an object and its place in it.</summary>
[Config]
public sealed class ObjectChain : IComponent
{
    [EntityIndex]
    public string id;
    public int level;
}

/// <summary>Shown level, prices and hint of an object.</summary>
[Config]
public sealed class ObjectConfig : IComponent
{
    /// <summary>0: none is shown.</summary>
    public int level;
    public double levelStageRewardCost;

    [RefersTo(typeof(CurrencyConfigComponent))]
    public string? levelStageRewardCostCurrency;
    public double sellCost;

    /// <summary>Without it nobody can sell the object.</summary>
    [RefersTo(typeof(CurrencyConfigComponent))]
    public string? sellCostCurrency;

    /// <summary>What it says now and then.</summary>
    public string? hint;
}

/// <summary>Groups that the object belongs to, written as a comma list.</summary>
[Config]
public sealed class ObjectTag : IComponent
{
    [JsonProperty(Required = Required.Always)]
    private string tag = null!;

    public string[] tags;

    [OnDeserialized]
    private void OnDeserialized(StreamingContext context) => tags = tag.Split(',', StringSplitOptions.TrimEntries);
}
