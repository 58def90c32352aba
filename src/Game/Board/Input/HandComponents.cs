using Quorvel.Pinegrove;
using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

/// <summary>The object was tapped in this frame.</summary>
[Game, Event(Self, Added)]
public sealed class TappedComponent : IComponent;

/// <summary>The object is held by the player.</summary>
[Game, Unique, Event(Self, Added), Event(Self, Removed)]
public sealed class PickUpComponent : IComponent;

/// <summary>The player let go of the object.</summary>
[Game, Unique, Event(Any, Added)]
public sealed class PutDownComponent : IComponent;
