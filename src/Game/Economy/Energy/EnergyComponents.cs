using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// <summary>Seconds counted towards the next refill step.</summary>
[Player, Event(Self, Added)]
public sealed class EnergyComponent : IComponent
{
    public float timer;
}

/// <summary>While it runs, tapping costs no energy.</summary>
[Player, Event(Self, Added), Event(Self, Removed)]
public sealed class EnergyBoosterComponent : IComponent
{
    public float remainingTime;
    public float totalTime;
    public int usageAmount;
}

/// <summary>By how much the energy limit has risen.</summary>
[Player]
public sealed class EnergyLimitIncreaseComponent : IComponent
{
    public int increaseAmount;
}

/// <summary>Tapping the object costs energy.</summary>
[Game]
public sealed class RequireEnergyComponent : IComponent;

/// <summary>The object shows that there is energy to use on it.</summary>
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class EnergyHintComponent : IComponent;
