namespace Quorvel.Pinegrove;

/// <summary>A conversation that has been held brings those that waited for it, and for no other one.</summary>
public sealed class StartNextConversationSystem(Contexts contexts) : ReactiveSystem<QuestEntity>(contexts.quest,
    QuestMatcher.AllOf(QuestMatcher.Conversation, QuestMatcher.CompleteConversation))
{
    private readonly QuestContext questContext = contexts.quest;
    private readonly PlayerContext playerContext = contexts.player;
    private readonly ConfigContext configContext = contexts.config;
    private readonly IGroup<QuestEntity> requests = contexts.quest.GetGroup(QuestMatcher.CreateConversation);

    public static bool IsAllConversationsCompleted(List<string> completedConversationIds, IEnumerable<string> requirements) =>
        requirements.All(completedConversationIds.Contains);

    protected override bool Filter(QuestEntity entity) => entity is { hasId: true, isCompleteConversation: true };

    protected override void Execute(List<QuestEntity> entities)
    {
        var completed = playerContext.completedConversations.ids;
        foreach (var next in entities.SelectMany(entity => configContext.GetConversationsWithRequirement(entity.id.value)))
        {
            var id = next.id.value;
            if (!completed.Contains(id) && !IsUnderWay(id) && IsAllConversationsCompleted(completed, next.conversationConfig.requiredConversationsList!))
                CreateConversationSystem.CreateConversation(id);
        }
    }

    /// <summary>Two that are completed at once may both bring the same one.</summary>
    private bool IsUnderWay(string id) =>
        questContext.GetEntitiesWithId(id).Length > 0 || requests.GetEntities().Any(request => request.createConversation.id == id);
}
