using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// Seconds until the chest can be opened.
[Config]
public sealed class TimedChestConfig : IComponent
{
    public float unlockTime;
}

/// The chest is being unlocked.
[Game, Event(Self, Removed), Event(Self, Added), Event(Any, Removed), Event(Any, Added)]
public sealed class ChestTimerComponent : IComponent
{
    public float timer;
    public float duration;
}

/// The chest can be opened.
[Game]
public sealed class UnlockedChestComponent : IComponent;

/// Command: start unlocking the chest.
[Game]
public sealed class UnlockChestCmdComponent : IComponent;

/// Command: pay to unlock the chest at once.
[Game]
public sealed class FastForwardChestCmdComponent : IComponent;
