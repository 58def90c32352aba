using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// A bubble that sells a copy of an object until it bursts.
[Game, Event(Self, Added)]
public sealed class DuplicateObjectComponent : IComponent
{
    public string objectId;
    public float remainingTime;
    public string currency;
}

/// Command: buy the copy out of the bubble.
[Game]
public sealed class OpenDuplicateObjectComponent : IComponent;

/// How often a merge into the object brings a bubble, and what the copy may cost.
[Config]
public sealed class DuplicateObjectConfigComponent : IComponent
{
    public OrderedDictionary<string, int> costs;
    public OrderedDictionary<string, float> costProbabilities;
    public float probability;
}

/// The bubble itself.
[Config]
public sealed class DuplicateObjectContainerConfigComponent : IComponent
{
    public string? openVfx;
    public float expireTime;
    public string? expiredObjectId;
}
