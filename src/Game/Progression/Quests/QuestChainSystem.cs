namespace Quorvel.Pinegrove;

/// <summary>A collected quest brings the next ones of its chain, from the same giver.</summary>
public sealed class QuestChainSystem(Contexts contexts) : ReactiveSystem<QuestEntity>(contexts.quest,
    QuestMatcher.AllOf(QuestMatcher.Quest, QuestMatcher.CollectQuest))
{
    private readonly QuestContext questContext = contexts.quest;
    private readonly ConfigContext configContext = contexts.config;
    private readonly IGroup<QuestEntity> waiting = contexts.quest.GetGroup(QuestMatcher.AllOf(QuestMatcher.QuestGiver).NoneOf(QuestMatcher.CollectQuest));

    protected override bool Filter(QuestEntity entity) => entity.hasId;

    protected override void Execute(List<QuestEntity> entities)
    {
        foreach (var entity in entities)
        {
            foreach (var next in FindNext(entity))
            {
                var request = questContext.CreateEntity();
                request.AddCreateQuestCmd(next);
                if (entity.hasQuestGiver)
                    request.AddQuestGiver(entity.questGiver.conversationId);
            }
        }
    }

    /// <summary>
    /// An update may have changed the order while somebody stood in the middle: what the giver has got is not asked for again,
    /// and what was passed over comes at the end.
    /// </summary>
    private string[] FindNext(QuestEntity quest)
    {
        var record = ConfigManager.GetConfigEntity(quest);
        var next = (record?.questConfig.nextQuestIds ?? []).Where(static id => !string.IsNullOrEmpty(id)).ToArray();
        if (!quest.hasQuestGiver || questContext.FindConversation(quest.questGiver.conversationId)?.conversation is not { } talk)
            return next;
        next = [.. next.Except(talk.completedTasks)];
        if (next.Length > 0 || waiting.GetEntities().Any(other => other.questGiver.conversationId == quest.questGiver.conversationId))
            return next;
        var chain = record is { hasQuestChain: true } ? configContext.GetEntitiesWithQuestChain(record.questChain.chainStartQuestId) : [];
        return [.. chain.Select(static task => task.id.value).Union(talk.requiredTasks).Except(talk.completedTasks).Take(1)];
    }
}
