using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// When a pack appears and for how long.
[Config]
public sealed class TimedShopProductConfig : IComponent
{
    public int unlockPlayerLevel;
    public int unlockEpoch;
    public float duration;
}

/// A pack on offer.
[Player, Event(Self, Added), Event(Self, Removed), Event(Any, Removed)]
public sealed class SpecialPackComponent : IComponent
{
    [PrimaryEntityIndex]
    public string productId;
    public float duration;
    public float timer;
}

/// Request: put a pack on offer.
[Player]
public sealed class CreateSpecialPackCmd : IComponent
{
    public string packId;
}

/// A pack that appears at a set time, in epoch seconds.
[Player]
public sealed class UpcomingTimedSpecialPackComponent : IComponent
{
    [PrimaryEntityIndex]
    public string packId;
    public int showEpoch;
}
