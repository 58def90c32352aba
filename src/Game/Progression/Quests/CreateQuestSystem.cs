namespace Quorvel.Pinegrove;

/// <summary>Makes the quests that are asked for.</summary>
public sealed class CreateQuestSystem(Contexts contexts) : ReactiveSystem<QuestEntity>(contexts.quest, QuestMatcher.CreateQuestCmd)
{
    protected override void Execute(List<QuestEntity> entities)
    {
        foreach (var entity in entities)
        {
            if (ConfigManager.GetConfigEntity(entity.createQuestCmd.id) is { hasQuestConfig: true } record)
                Create(entity, record);
            else
                entity.Destroy();
        }
    }

    private static void Create(QuestEntity entity, ConfigEntity record)
    {
        var (id, config) = (record.id.value, record.questConfig);
        entity.AddComponent(config.questClassInfo.index, config.GetDataClone());
        entity.AddQuest(new QuestData { goal = config.goal });
        entity.AddId(id);
        entity.AddUniqueId(Guid.NewGuid().ToString());
        if (record.hasCampQuest)
            entity.AddCampQuest(record.campQuest.isMainQuest);
        if (entity.hasQuestGiver)
            AnalyticsUtils.SendTaskProgressEvent(Constants.Analytics.RECEIVE_STEP, entity.questGiver.conversationId, id);
        entity.RemoveCreateQuestCmd();
    }
}
