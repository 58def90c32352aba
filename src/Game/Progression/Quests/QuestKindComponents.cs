using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// <summary>Counts an earned currency.</summary>
[Quest]
public sealed class CurrencyTrackerComponent : IComponent
{
    public string currencyId;
}

/// <summary>Counts merges of the named objects, chains or tags.</summary>
[Quest]
public sealed class MergeTrackerComponent : IComponent
{
    public string[]? objectIds;
    public string[]? chainIds;
    public string[]? tags;
}

/// <summary>Counts taps that run an action of the named objects, chains or tags.</summary>
[Quest]
public sealed class DoubleTapTrackerComponent : IComponent
{
    public string[]? objectIds;
    public string[]? chainIds;
    public string[]? tags;
}

/// <summary>Counts new objects of the named ids, chains or tags.</summary>
[Quest]
public sealed class ObjectObtainedTrackerComponent : IComponent
{
    public string[]? objectIds;
    public string[]? chainIds;
    public string[]? tags;
    public bool destroyObtainedObject;
}

/// <summary>Counts opened lands: the given one, or any when the index is negative.</summary>
[Quest]
public sealed class ZoneUnlockedTrackerComponent : IComponent
{
    public int zoneIndex = -1;
}

/// <summary>Asks for objects of the board; the numbers fall as objects are handed in.</summary>
[Quest, Event(Self, Added)]
public sealed class ObjectConsumeQuestComponent : IComponent
{
    [RefersTo(typeof(GridObjectComponent))]
    public OrderedDictionary<string, int> objects = [];
}

/// <summary>Board objects that can be handed in now, by id.</summary>
[Quest, Event(Self, Added), Event(Any, Added), Event(Any, Removed)]
public sealed class ObjectConsumeQuestTrackingComponent : IComponent
{
    public OrderedDictionary<string, List<GameEntity>> collectedObjects;
}

/// <summary>Asks for a level won, or only played.</summary>
[Quest, Event(Any, Added)]
public sealed class LevelObjectiveQuest : IComponent
{
    public bool isWinQuest;
}
