using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// <summary>A land that is still closed.</summary>
[Game, Event(Any, Removed)]
public sealed class LockedLandComponent : IComponent
{
    [PrimaryEntityIndex]
    public int index;
}

/// <summary>A tile under fog, or under a dead object that appears when the fog clears.</summary>
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class LockedTileComponent : IComponent
{
    [EntityIndex]
    public int fogIndex;
    public int deadIndex;
    public string? deadObjectId;
}

/// <summary>The land may be opened, or the tile cleared, now.</summary>
[Game, Event(Self, Added)]
public sealed class UnlockableComponent : IComponent;

/// <summary>Command: open the land.</summary>
[Game]
public sealed class UnlockComponent : IComponent;

/// <summary>Price of clearing the fog from a tile.</summary>
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class FogClearRequirementComponent : IComponent
{
    public string currencyId;
    public int amount;
}

/// <summary>The tile waits for a second tap that confirms its price.</summary>
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class ConfirmFogClearComponent : IComponent;

/// <summary>The object lies dead until a merge wakes it.</summary>
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class DeadObjectComponent : IComponent;

/// <summary>A land that is bought, and the shop product that opens it.</summary>
[Game]
public sealed class PremiumLandComponent : IComponent
{
    [PrimaryEntityIndex]
    public int index;
    public string? iapConfigId;
}

/// <summary>The tile belongs to a land that is bought.</summary>
[Game]
public sealed class PremiumLandTileComponent : IComponent;

/// <summary>Lands opened so far, by stage.</summary>
[Player]
public sealed class UnlockedLandsComponent : IComponent
{
    public Dictionary<string, StageData> stages;

    public sealed class StageData
    {
        public List<int> unlockedIndices;
        public List<int> unlockedPremiumIndices;
    }
}

/// <summary>Fog areas and the power that each asks for.</summary>
[Config]
public sealed class FogAreaConfig : IComponent
{
    public int[]? index;
    public int[]? requiredPower;
}
