using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// A live event and its dates in epoch seconds.
[Player, Event(Any, Added), Event(Any, Removed)]
public sealed class GameEventComponent : IComponent
{
    [PrimaryEntityIndex]
    public string eventId;
    public int teaserStartTime;
    public int eventStartTime;
    public int eventEndTime;
}

/// A live event that has not been announced yet.
[Player]
public sealed class UpcomingGameEventComponent : IComponent
{
    [PrimaryEntityIndex]
    public string eventId;
    public int teaserStartTime;
}

/// Request: make the entity a live event.
[Player]
public sealed class CreateGameEventCommandComponent : IComponent
{
    public string eventId;
}

/// The event is announced.
[Player, Event(Self, Added)]
public sealed class GameEventTeaserComponent : IComponent;

/// Seconds until the event starts.
[Player, Event(Self, Added)]
public sealed class GameEventTeaserTimerComponent : IComponent
{
    public float remainingTime;
}

/// The event runs.
[Player, Event(Self, Added)]
public sealed class GameEventStartedComponent : IComponent;

/// Seconds until the event ends.
[Player, Event(Self, Added)]
public sealed class GameEventTimerComponent : IComponent
{
    public float remainingTime;
}

/// The event is over.
[Player, Event(Self, Added)]
public sealed class GameEventEndedComponent : IComponent;

/// The event has no conversations left.
[Player]
public sealed class GameEventStoryEndedComponent : IComponent;

/// Points collected in the event.
[Player, Event(Self, Added)]
public sealed class EventProgressionComponent : IComponent
{
    public int value;
}

/// The player is on the stage of this event.
[Player, Unique]
public sealed class ActiveGameEventComponent : IComponent;

/// Request: go to the stage of the event.
[Player, Unique]
public sealed class EnterGameEventComponent : IComponent;

/// Request: go home from the stage of the event.
[Player, Unique]
public sealed class ExitGameEventComponent : IComponent;

/// Request: pay the rewards of the event, or all of them when the rest was bought.
[Player]
public sealed class ClaimEventRewardsComponent : IComponent
{
    public bool all;
}
