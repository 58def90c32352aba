using Newtonsoft.Json;
using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// <summary>What a generator asks for, how long it works and what it gives.</summary>
[Config]
public sealed class GeneratorConfig : IComponent
{
    /// <summary>Without any it works by itself.</summary>
    [RefersTo(typeof(GridObjectComponent))]
    public OrderedDictionary<string, int>? objectInputRequirements;

    [RefersTo(typeof(CurrencyConfigComponent))]
    public OrderedDictionary<string, int>? currencyInputRequirements;

    /// <summary>Seconds, or a range like "30,60".</summary>
    [JsonProperty("timeToProduceStr", Required = Required.Always)]
    public MinMaxValue timeToProduce;

    [RefersTo(typeof(ActionConfig))]
    public string action;

    /// <summary>How much it keeps until the player takes it. 0: nothing, all is given at once.</summary>
    public int actionCapacity;
    public bool autoCollect;
}

/// <summary>State of a generator: what it still needs, the seeds of its stored productions, the time left over.</summary>
[Game, Event(Self, Added), Event(Any, Added), Event(Any, Removed)]
public sealed class GeneratorComponent : IComponent
{
    public OrderedDictionary<string, int>? objectRequirements;
    public OrderedDictionary<string, int>? currencyRequirements;
    public List<int> actionStorage;
    public float remainingTime;
    public int lastSeed;
}

/// <summary>The generator is at work.</summary>
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class GeneratingComponent : IComponent
{
    public float duration;
    public float generateTime;
}

/// <summary>Board objects that a generator could use, and whether its price can be paid.</summary>
[Game, Event(Self, Added), Event(Any, Added)]
public sealed class GeneratorRequirementProgressionComponent : IComponent
{
    public OrderedDictionary<string, List<GameEntity>> currentObjectAmounts;
    public bool currentCurrencyAffordability;
}

/// <summary>Generators that could use this object.</summary>
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class CanBeUsedForGeneratorComponent : IComponent
{
    public List<GameEntity> generators;
}

/// <summary>The generator that the dragged object could feed.</summary>
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class PossibleFeedComponent : IComponent
{
    public GameEntity feedEntity;
}

/// <summary>Command: hand the generator what it asks for.</summary>
[Game]
public sealed class FillGeneratorComponent : IComponent;

/// <summary>Command: pay to end the work at once.</summary>
[Game]
public sealed class FinishGeneratorComponent : IComponent;

/// <summary>Command: take out what the generator has made.</summary>
[Game]
public sealed class CollectGeneratorComponent : IComponent;

/// <summary>Taking out failed; it is tried again when the board changes.</summary>
[Game]
public sealed class WaitActionConditionComponent : IComponent;

/// <summary>The generator of the camp itself.</summary>
[Game, Unique, Event(Any, Added)]
public sealed class GlobalGeneratorComponent : IComponent
{
    public float timer;
    public bool isGenerating;
    public bool isReady;
}
