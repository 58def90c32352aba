using Hollowmarch.Ecs;

namespace Quorvel.Pinegrove;

/// Quests, orders and conversations. The order is behaviour: trackers see a quest before it is collected and destroyed.
public sealed class QuestSystems : Feature
{
    public QuestSystems(Contexts contexts) : base("QuestSystems")
    {
        // Add(new GenerateOrderSystem(contexts));

        // Add(new CurrencyTrackerQuestSystem(contexts));

        // Add(new DoubleTapTrackerQuestSystem(contexts));

        // Add(new MergeTrackerQuestSystem(contexts));

        // Add(new ZoneUnlockedTrackerQuestSystem(contexts));

        // Add(new ObjectObtainedTrackerQuestSystem(contexts));

        // Add(new CollectObjectConsumeQuestSystem(contexts));

        // Add(new ObjectConsumeQuestObjectTrackingSystem(contexts));

        Add(new ConversationSystems(contexts));

        // Add(new CompleteQuestSystem(contexts));

        Add(new DestroyCurrencyAddedSystem(contexts));

        // Add(new QuestChainSystem(contexts));

        // Add(new CreateSideQuestSystem(contexts));

        // Add(new CreateOrderSystem(contexts));

        // Add(new CollectQuestSystem(contexts));

        // Add(new OrderStatusSystem(contexts));

        // Add(new CreateQuestSystem(contexts));
    }
}
