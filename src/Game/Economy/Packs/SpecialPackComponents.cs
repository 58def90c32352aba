using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// <summary>When a pack appears and for how long.</summary>
[Config]
public sealed class TimedShopProductConfig : IComponent
{
    /// <summary>0: it comes at its date.</summary>
    public int unlockPlayerLevel;

    /// <summary>Seconds since 1970. 0: it comes at its level.</summary>
    public int unlockEpoch;

    /// <summary>Seconds.</summary>
    public float duration;
}

/// <summary>A pack on offer.</summary>
[Player, Event(Self, Added), Event(Self, Removed), Event(Any, Removed)]
public sealed class SpecialPackComponent : IComponent
{
    [PrimaryEntityIndex]
    public string productId;
    public float duration;
    public float timer;
}

/// <summary>Request: put a pack on offer.</summary>
[Player]
public sealed class CreateSpecialPackCmd : IComponent
{
    public string packId;
}

/// <summary>A pack that appears at a set time, in epoch seconds.</summary>
[Player]
public sealed class UpcomingTimedSpecialPackComponent : IComponent
{
    [PrimaryEntityIndex]
    public string packId;
    public int showEpoch;
}
