using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// Seconds counted towards the next refill step.
[Player, Event(Self, Added)]
public sealed class EnergyComponent : IComponent
{
    public float timer;
}

/// While it runs, tapping costs no energy.
[Player, Event(Self, Added), Event(Self, Removed)]
public sealed class EnergyBoosterComponent : IComponent
{
    public float remainingTime;
    public float totalTime;
    public int usageAmount;
}

/// By how much the energy limit has risen.
[Player]
public sealed class EnergyLimitIncreaseComponent : IComponent
{
    public int increaseAmount;
}

/// Tapping the object costs energy.
[Game]
public sealed class RequireEnergyComponent : IComponent;

/// The object shows that there is energy to use on it.
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class EnergyHintComponent : IComponent;
