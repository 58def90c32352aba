using Quorvel.Pinegrove;
using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

/// The object was tapped in this frame.
[Game, Event(Self, Added)]
public sealed class TappedComponent : IComponent;

/// The object is held by the player.
[Game, Unique, Event(Self, Added), Event(Self, Removed)]
public sealed class PickUpComponent : IComponent;

/// The player let go of the object.
[Game, Unique, Event(Any, Added)]
public sealed class PutDownComponent : IComponent;
