using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// Experience and reward of each player level; the last ones repeat.
[Config]
public sealed class PlayerLevelConfig : IComponent
{
    public int[] requiredXp;
    public string[] rewardAction;
}

/// The player's level.
[Player, Event(Any, Added)]
public sealed class PlayerLevelComponent : IComponent
{
    public int value;
}

/// Experience towards the next level.
[Player, Event(Any, Added)]
public sealed class XpComponent : IComponent
{
    public int point;
}

/// Request: go up a level.
[Player]
public sealed class LevelUpCmdComponent : IComponent;

/// Rewards of level-ups that wait for the home camp.
[Player]
public sealed class LevelUpRewardsComponent : IComponent
{
    public List<string> actionIds;
}
