namespace Quorvel.Pinegrove;

/// <summary>A collected quest brings the next ones of its chain, from the same giver.</summary>
public sealed class QuestChainSystem(Contexts contexts) : ReactiveSystem<QuestEntity>(contexts.quest,
    QuestMatcher.AllOf(QuestMatcher.Quest, QuestMatcher.CollectQuest))
{
    private readonly QuestContext questContext = contexts.quest;

    protected override bool Filter(QuestEntity entity) => entity.hasId;

    protected override void Execute(List<QuestEntity> entities)
    {
        foreach (var entity in entities)
        {
            foreach (var next in ConfigManager.GetConfigEntity(entity)?.questConfig.nextQuestIds ?? [])
            {
                if (string.IsNullOrEmpty(next))
                    continue;
                var request = questContext.CreateEntity();
                request.AddCreateQuestCmd(next);
                if (entity.hasQuestGiver)
                    request.AddQuestGiver(entity.questGiver.conversationId);
            }
        }
    }
}
