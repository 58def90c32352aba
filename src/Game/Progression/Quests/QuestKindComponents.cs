using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// Counts an earned currency.
[Quest]
public sealed class CurrencyTrackerComponent : IComponent
{
    public string currencyId;
}

/// Counts merges of the named objects, chains or tags.
[Quest]
public sealed class MergeTrackerComponent : IComponent
{
    public string[]? objectIds;
    public string[]? chainIds;
    public string[]? tags;
}

/// Counts taps that run an action of the named objects, chains or tags.
[Quest]
public sealed class DoubleTapTrackerComponent : IComponent
{
    public string[]? objectIds;
    public string[]? chainIds;
    public string[]? tags;
}

/// Counts new objects of the named ids, chains or tags.
[Quest]
public sealed class ObjectObtainedTrackerComponent : IComponent
{
    public string[]? objectIds;
    public string[]? chainIds;
    public string[]? tags;
    public bool destroyObtainedObject;
}

/// Counts opened lands: the given one, or any when the index is negative.
[Quest]
public sealed class ZoneUnlockedTrackerComponent : IComponent
{
    public int zoneIndex = -1;
}

/// Asks for objects of the board; the numbers fall as objects are handed in.
[Quest, Event(Self, Added)]
public sealed class ObjectConsumeQuestComponent : IComponent
{
    public OrderedDictionary<string, int> objects;
}

/// Board objects that can be handed in now, by id.
[Quest, Event(Self, Added), Event(Any, Added), Event(Any, Removed)]
public sealed class ObjectConsumeQuestTrackingComponent : IComponent
{
    public OrderedDictionary<string, List<GameEntity>> collectedObjects;
}

/// Asks for a level won, or only played.
[Quest, Event(Any, Added)]
public sealed class LevelObjectiveQuest : IComponent
{
    public bool isWinQuest;
}
