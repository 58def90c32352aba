namespace Quorvel.Pinegrove;

/// <summary>When a chain of side quests ends, another one begins that is not being played.</summary>
public sealed class CreateSideQuestSystem(Contexts contexts) : ReactiveSystem<QuestEntity>(contexts.quest,
    QuestMatcher.AllOf(QuestMatcher.Quest, QuestMatcher.CollectQuest))
{
    private readonly QuestContext questContext = contexts.quest;
    private readonly IGroup<QuestEntity> campQuests = contexts.quest.GetGroup(QuestMatcher.AllOf(QuestMatcher.CampQuest, QuestMatcher.Id));
    private readonly IGroup<QuestEntity> requests = contexts.quest.GetGroup(QuestMatcher.CreateQuestCmd);

    protected override bool Filter(QuestEntity entity) => entity is { hasCampQuest: true, campQuest.isMainQuest: false, hasId: true }
        && ConfigManager.GetConfigEntity(entity) is { questConfig.nextQuestIds: null };

    protected override void Execute(List<QuestEntity> entities)
    {
        foreach (var _ in entities)
        {
            var played = campQuests.GetEntities().Select(static quest => quest.id.value)
                .Concat(requests.GetEntities().Select(static request => request.createQuestCmd.id)).Select(GetChain).ToHashSet();
            var free = ConfigManager.GetConfigEntities(ConfigMatcher.AllOf(ConfigMatcher.CampQuest, ConfigMatcher.QuestConfig))
                .Where(record => record is { campQuest.isMainQuest: false, questConfig.isChainStart: true } && !played.Contains(record.id.value))
                .Select(static record => record.id.value).ToList();
            if (RandomUtils.RandomFromList(free) is { } next)
                questContext.CreateEntity().AddCreateQuestCmd(next);
        }
    }

    private static string GetChain(string id) =>
        ConfigManager.TryGetConfigEntity(id, out var record) && record.hasQuestChain ? record.questChain.chainStartQuestId : id;
}
