namespace Quorvel.Pinegrove;

/// <summary>
/// What belongs to quests. The order is behaviour: a collected quest counts for its conversation and brings what follows
/// before it is paid and gone, and what follows is there in the same frame.
/// </summary>
public sealed class QuestSystems : Feature
{
    private readonly IGroup<QuestEntity> pending;

    /// <summary>What has been asked for since the last save. What is done stays pending until the end of the frame.</summary>
    private readonly ICollector<QuestEntity> requests;

    public QuestSystems(Contexts contexts, UIManager screens) : base("QuestSystems")
    {
        Matcher<QuestEntity>[] kinds =
            [QuestMatcher.CreateQuestCmd, QuestMatcher.CollectQuest, QuestMatcher.GenerateOrder, QuestMatcher.CreateConversation, QuestMatcher.CompleteConversation];
        pending = contexts.quest.GetGroup(QuestMatcher.AnyOf(kinds));
        requests = contexts.quest.CreateCollector([.. kinds]);
        GameServices.Data.SettleBeforeSaving(Settle);

        Add(new GenerateOrderSystem(contexts));
        Add(new CurrencyTrackerQuestSystem(contexts));
        Add(new DoubleTapTrackerQuestSystem(contexts));
        Add(new MergeTrackerQuestSystem(contexts));
        Add(new ZoneUnlockedTrackerQuestSystem(contexts));
        Add(new ObjectObtainedTrackerQuestSystem(contexts));
        Add(new CollectObjectConsumeQuestSystem(contexts));
        Add(new ObjectConsumeQuestObjectTrackingSystem(contexts));
        Add(new ConversationSystems(contexts, screens));
        Add(new CompleteQuestSystem(contexts));
        Add(new DestroyCurrencyAddedSystem(contexts));
        Add(new QuestChainSystem(contexts));
        Add(new CreateSideQuestSystem(contexts));
        Add(new CreateOrderSystem(contexts));
        Add(new CollectQuestSystem(contexts));
        Add(new OrderStatusSystem(contexts));
        Add(new CreateQuestSystem(contexts));
    }

    /// <summary>Requests are not saved, so none may wait while the game is.</summary>
    private bool Settle()
    {
        if (pending.Count == 0 || requests.Count == 0)
            return false;
        requests.Clear();
        Execute();
        return true;
    }
}
