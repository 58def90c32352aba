using Hollowmarch.Ecs;

namespace Quorvel.Pinegrove;

/// What belongs to quests. The order is behaviour.
public sealed class QuestSystems : Feature
{
    public QuestSystems(Contexts contexts) : base("QuestSystems")
    {
        Add(new DestroyCurrencyAddedSystem(contexts));
    }
}
