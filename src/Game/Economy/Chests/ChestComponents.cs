using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// <summary>Seconds until the chest can be opened.</summary>
[Config]
public sealed class TimedChestConfig : IComponent
{
    public float unlockTime;
}

/// <summary>The chest is being unlocked.</summary>
[Game, Event(Self, Removed), Event(Self, Added), Event(Any, Removed), Event(Any, Added)]
public sealed class ChestTimerComponent : IComponent
{
    public float timer;
    public float duration;
}

/// <summary>The chest can be opened.</summary>
[Game]
public sealed class UnlockedChestComponent : IComponent;

/// <summary>Command: start unlocking the chest.</summary>
[Game]
public sealed class UnlockChestCmdComponent : IComponent;

/// <summary>Command: pay to unlock the chest at once.</summary>
[Game]
public sealed class FastForwardChestCmdComponent : IComponent;
