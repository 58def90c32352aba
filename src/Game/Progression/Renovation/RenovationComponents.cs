using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove.Renovation;

/// <summary>The building shows off its new level.</summary>
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class RenovationAnimationComponent : IComponent;
