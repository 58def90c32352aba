using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// <summary>The object waits for room on the board.</summary>
[Game, Event(Any, Added), Event(Any, Removed)]
public sealed class IncomingItemComponent : IComponent;

/// <summary>Command: place the waiting object.</summary>
[Game]
public sealed class PlaceIncomingItemComponent : IComponent;
