using Newtonsoft.Json;
using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// What a generator asks for, how long it works and what it gives.
[Config]
public sealed class GeneratorConfig : IComponent
{
    public OrderedDictionary<string, int>? objectInputRequirements;
    public OrderedDictionary<string, int>? currencyInputRequirements;

    [JsonProperty("timeToProduceStr", Required = Required.Always)]
    public MinMaxValue timeToProduce;

    public string action;
    public int actionCapacity;
    public bool autoCollect;
}

/// State of a generator: what it still needs, the seeds of its stored productions, the time left over.
[Game, Event(Self, Added), Event(Any, Added), Event(Any, Removed)]
public sealed class GeneratorComponent : IComponent
{
    public OrderedDictionary<string, int>? objectRequirements;
    public OrderedDictionary<string, int>? currencyRequirements;
    public List<int> actionStorage;
    public float remainingTime;
    public int lastSeed;
}

/// The generator is at work.
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class GeneratingComponent : IComponent
{
    public float duration;
    public float generateTime;
}

/// Board objects that a generator could use, and whether its price can be paid.
[Game, Event(Self, Added), Event(Any, Added)]
public sealed class GeneratorRequirementProgressionComponent : IComponent
{
    public OrderedDictionary<string, List<GameEntity>> currentObjectAmounts;
    public bool currentCurrencyAffordability;
}

/// Generators that could use this object.
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class CanBeUsedForGeneratorComponent : IComponent
{
    public List<GameEntity> generators;
}

/// The generator that the dragged object could feed.
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class PossibleFeedComponent : IComponent
{
    public GameEntity feedEntity;
}

/// Command: hand the generator what it asks for.
[Game]
public sealed class FillGeneratorComponent : IComponent;

/// Command: pay to end the work at once.
[Game]
public sealed class FinishGeneratorComponent : IComponent;

/// Command: take out what the generator has made.
[Game]
public sealed class CollectGeneratorComponent : IComponent;

/// Taking out failed; it is tried again when the board changes.
[Game]
public sealed class WaitActionConditionComponent : IComponent;

/// The generator of the camp itself.
[Game, Unique, Event(Any, Added)]
public sealed class GlobalGeneratorComponent : IComponent
{
    public float timer;
    public bool isGenerating;
    public bool isReady;
}
