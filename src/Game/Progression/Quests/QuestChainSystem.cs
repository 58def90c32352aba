namespace Quorvel.Pinegrove;

/// <summary>A collected quest brings the next ones of its chain, from the same giver.</summary>
public sealed class QuestChainSystem(Contexts contexts) : ReactiveSystem<QuestEntity>(contexts.quest)
{
    private readonly QuestContext questContext = contexts.quest;

    protected override ICollector<QuestEntity> GetTrigger(IContext<QuestEntity> context) =>
        context.CreateCollector(QuestMatcher.AllOf(QuestMatcher.Quest, QuestMatcher.CollectQuest));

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
