using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove.Features;

/// <summary>The selected object.</summary>
[Game, Unique, Event(Self, Added), Event(Self, Removed), Event(Any, Removed), Event(Any, Added)]
public sealed class SelectedCampObjectComponent : IComponent
{
    public bool isUp;
}
