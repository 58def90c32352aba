using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// <summary>A bubble that sells a copy of an object until it bursts.</summary>
[Game, Event(Self, Added)]
public sealed class DuplicateObjectComponent : IComponent
{
    public string objectId;
    public float remainingTime;
    public string currency;
}

/// <summary>Command: buy the copy out of the bubble.</summary>
[Game]
public sealed class OpenDuplicateObjectComponent : IComponent;

/// <summary>How often a merge into the object brings a bubble, and what the copy may cost.</summary>
[Config]
public sealed class DuplicateObjectConfigComponent : IComponent
{
    /// <summary>What the copy costs in each currency.</summary>
    [RefersTo(typeof(CurrencyConfigComponent))]
    public OrderedDictionary<string, int> costs;

    /// <summary>How likely each currency is asked, measured against the others.</summary>
    [RefersTo(typeof(CurrencyConfigComponent))]
    public OrderedDictionary<string, float> costProbabilities;

    /// <summary>How many of the merges bring a copy, from 0 to 1.</summary>
    public float probability;
}

/// <summary>The bubble itself.</summary>
[Config]
public sealed class DuplicateObjectContainerConfigComponent : IComponent
{
    public string? openVfx;

    /// <summary>Seconds until it bursts.</summary>
    public float expireTime;

    [RefersTo(typeof(GridObjectComponent))]
    public string? expiredObjectId;
}
