using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// A land that is still closed.
[Game, Event(Any, Removed)]
public sealed class LockedLandComponent : IComponent
{
    [PrimaryEntityIndex]
    public int index;
}

/// A tile under fog, or under a dead object that appears when the fog clears.
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class LockedTileComponent : IComponent
{
    [EntityIndex]
    public int fogIndex;
    public int deadIndex;
    public string? deadObjectId;
}

/// The land may be opened, or the tile cleared, now.
[Game, Event(Self, Added)]
public sealed class UnlockableComponent : IComponent;

/// Command: open the land.
[Game]
public sealed class UnlockComponent : IComponent;

/// Price of clearing the fog from a tile.
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class FogClearRequirementComponent : IComponent
{
    public string currencyId;
    public int amount;
}

/// The tile waits for a second tap that confirms its price.
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class ConfirmFogClearComponent : IComponent;

/// The object lies dead until a merge wakes it.
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class DeadObjectComponent : IComponent;

/// A land that is bought, and the shop product that opens it.
[Game]
public sealed class PremiumLandComponent : IComponent
{
    [PrimaryEntityIndex]
    public int index;
    public string? iapConfigId;
}

/// The tile belongs to a land that is bought.
[Game]
public sealed class PremiumLandTileComponent : IComponent;

/// Lands opened so far, by stage.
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

/// Fog areas and the power that each asks for.
[Config]
public sealed class FogAreaConfig : IComponent
{
    public int[]? index;
    public int[]? requiredPower;
}
