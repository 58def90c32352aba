namespace Quorvel.Pinegrove;

/// <summary>Ticks off collected quests in the conversations that wait for them.</summary>
public sealed class ConversationQuestTrackerSystem(Contexts contexts) : ReactiveSystem<QuestEntity>(contexts.quest,
    QuestMatcher.AllOf(QuestMatcher.Quest, QuestMatcher.CollectQuest))
{
    private readonly IGroup<QuestEntity> conversations = contexts.quest.GetGroup(QuestMatcher.Conversation);

    protected override bool Filter(QuestEntity entity) => entity is { hasId: true, hasCampQuest: true };

    protected override void Execute(List<QuestEntity> entities)
    {
        foreach (var task in entities.Select(static entity => entity.id.value))
        {
            foreach (var conversation in conversations.GetEntities())
            {
                var (required, completed) = (conversation.conversation.requiredTasks, conversation.conversation.completedTasks);
                if (!required.Contains(task) || completed.Contains(task))
                    continue;
                completed.Add(task);
                conversation.ReplaceConversation(required, completed);
            }
        }
    }
}
