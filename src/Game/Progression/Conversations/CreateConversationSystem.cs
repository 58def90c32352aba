namespace Quorvel.Pinegrove;

/// <summary>Makes the conversations that are asked for, and hands out their first tasks.</summary>
public sealed class CreateConversationSystem(Contexts contexts) : ReactiveSystem<QuestEntity>(contexts.quest, QuestMatcher.CreateConversation)
{
    private readonly QuestContext questContext = contexts.quest;
    private readonly ConfigContext configContext = contexts.config;

    /// <summary>Asks for a conversation.</summary>
    public static QuestEntity CreateConversation(string id)
    {
        var entity = Contexts.sharedInstance.quest.CreateEntity();
        entity.AddCreateConversation(id);
        return entity;
    }

    public static void CompleteConversation(string id)
    {
        if (Contexts.sharedInstance.quest.FindConversation(id) is { } conversation)
            conversation.isCompleteConversation = true;
    }

    protected override void Execute(List<QuestEntity> entities)
    {
        foreach (var entity in entities)
        {
            if (ConfigManager.GetConfigEntity(entity.createConversation.id) is { hasConversationConfig: true } record)
                Create(entity, record);
            else
                entity.Destroy();
        }
    }

    private void Create(QuestEntity entity, ConfigEntity record)
    {
        var (id, chain) = (record.id.value, record.conversationConfig.requiredTaskChainId);
        var tasks = new List<string>();
        if (!string.IsNullOrEmpty(chain))
        {
            tasks.AddRange(configContext.GetEntitiesWithQuestChain(chain).Select(static quest => quest.id.value));
            var first = questContext.CreateEntity();
            first.AddCreateQuestCmd(chain);
            first.AddQuestGiver(id);
        }
        entity.AddConversation(tasks, []);
        entity.AddId(id);
        entity.RemoveCreateConversation();
        TutorialEvents.OnNewConversation.Dispatch(new Dictionary<string, object?> { ["conversation_id"] = id });
        AnalyticsUtils.SendConversationEvent(record, Constants.Analytics.RECEIVE_STEP);
    }
}
