using Hollowmarch.Ecs;

namespace Quorvel.Pinegrove;

/// <summary>What belongs to quests. The order is behaviour.</summary>
public sealed class QuestSystems : Feature
{
    public QuestSystems(Contexts contexts) : base("QuestSystems")
    {
        Add(new DestroyCurrencyAddedSystem(contexts));
    }
}
