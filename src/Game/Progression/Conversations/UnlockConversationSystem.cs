namespace Quorvel.Pinegrove;

/// <summary>A conversation can be held when all its tasks are done.</summary>
public sealed class UnlockConversationSystem(Contexts contexts) : ReactiveSystem<QuestEntity>(contexts.quest, QuestMatcher.Conversation)
{
    protected override bool Filter(QuestEntity entity) =>
        entity.hasConversation && entity.conversation.completedTasks.Count == entity.conversation.requiredTasks.Count;

    protected override void Execute(List<QuestEntity> entities)
    {
        foreach (var entity in entities)
        {
            entity.isConversationUnlocked = true;
            TutorialEvents.OnConversationReady.Dispatch(new Dictionary<string, object?> { ["conversation_id"] = entity.id.value });
        }
    }
}
