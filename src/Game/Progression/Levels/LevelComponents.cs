using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// <summary>Experience and reward of each player level; the last ones repeat.</summary>
[Config]
public sealed class PlayerLevelConfig : IComponent
{
    /// <summary>From each level to the next, the first to level 2.</summary>
    public int[] requiredXp;

    [RefersTo(typeof(ActionConfig))]
    public string[] rewardAction;
}

/// <summary>The player's level.</summary>
[Player, Event(Any, Added)]
public sealed class PlayerLevelComponent : IComponent
{
    public int value;
}

/// <summary>Experience towards the next level.</summary>
[Player, Event(Any, Added)]
public sealed class XpComponent : IComponent
{
    public int point;
}

/// <summary>Request: go up a level.</summary>
[Player]
public sealed class LevelUpCmdComponent : IComponent;

/// <summary>Rewards of level-ups that wait for the home camp.</summary>
[Player]
public sealed class LevelUpRewardsComponent : IComponent
{
    public List<string> actionIds;
}
