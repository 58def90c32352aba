using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// <summary>Marks the entity that holds the player's own state.</summary>
[Player, Unique]
public sealed class PlayerDataComponent : IComponent;

/// <summary>The server has told the time.</summary>
[Player, Unique, Event(Any, Added), Event(Any, Removed)]
public sealed class ServerTimeFetchedComponent : IComponent;

/// <summary>Statistics of the player's whole life.</summary>
[Player]
public sealed class MetricsComponent : IComponent
{
    public Data data;

    public struct Data
    {
        public int playedLevelCount;
        public int completedLevelCount;
        public Dictionary<string, int>? levelAttempts;
        public Dictionary<string, StoreProductData>? purchasedStoreProducts;
        public bool ratedUs;
        public List<string>? showedSpecialPacks;
        public Dictionary<string, int>? stagePlayCount;
    }

    public struct StoreProductData
    {
        public string gameId;
        public int amount;
        public List<DateTime> dates;
    }
}
