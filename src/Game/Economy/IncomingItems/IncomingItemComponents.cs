using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// The object waits for room on the board.
[Game, Event(Any, Added), Event(Any, Removed)]
public sealed class IncomingItemComponent : IComponent;

/// Command: place the waiting object.
[Game]
public sealed class PlaceIncomingItemComponent : IComponent;
