using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// <summary>A live event and its dates in epoch seconds.</summary>
[Player, Event(Any, Added), Event(Any, Removed)]
public sealed class GameEventComponent : IComponent
{
    [PrimaryEntityIndex]
    public string eventId;
    public int teaserStartTime;
    public int eventStartTime;
    public int eventEndTime;
}

/// <summary>A live event that has not been announced yet.</summary>
[Player]
public sealed class UpcomingGameEventComponent : IComponent
{
    [PrimaryEntityIndex]
    public string eventId;
    public int teaserStartTime;
}

/// <summary>Request: make the entity a live event.</summary>
[Player]
public sealed class CreateGameEventCommandComponent : IComponent
{
    public string eventId;
}

/// <summary>The event is announced.</summary>
[Player, Event(Self, Added)]
public sealed class GameEventTeaserComponent : IComponent;

/// <summary>Seconds until the event starts.</summary>
[Player, Event(Self, Added)]
public sealed class GameEventTeaserTimerComponent : IComponent
{
    public float remainingTime;
}

/// <summary>The event runs.</summary>
[Player, Event(Self, Added)]
public sealed class GameEventStartedComponent : IComponent;

/// <summary>Seconds until the event ends.</summary>
[Player, Event(Self, Added)]
public sealed class GameEventTimerComponent : IComponent
{
    public float remainingTime;
}

/// <summary>The event is over.</summary>
[Player, Event(Self, Added)]
public sealed class GameEventEndedComponent : IComponent;

/// <summary>The event has no conversations left.</summary>
[Player]
public sealed class GameEventStoryEndedComponent : IComponent;

/// <summary>Points collected in the event.</summary>
[Player, Event(Self, Added)]
public sealed class EventProgressionComponent : IComponent
{
    public int value;
}

/// <summary>The player is on the stage of this event.</summary>
[Player, Unique]
public sealed class ActiveGameEventComponent : IComponent;

/// <summary>Request: go to the stage of the event.</summary>
[Player, Unique]
public sealed class EnterGameEventComponent : IComponent;

/// <summary>Request: go home from the stage of the event.</summary>
[Player, Unique]
public sealed class ExitGameEventComponent : IComponent;

/// <summary>Request: pay the rewards of the event, or all of them when the rest was bought.</summary>
[Player]
public sealed class ClaimEventRewardsComponent : IComponent
{
    public bool all;
}
