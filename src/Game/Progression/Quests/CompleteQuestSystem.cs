namespace Quorvel.Pinegrove;

/// <summary>A quest that has reached its goal is complete.</summary>
public sealed class CompleteQuestSystem(Contexts contexts) : ReactiveSystem<QuestEntity>(contexts.quest, QuestMatcher.Quest)
{
    protected override bool Filter(QuestEntity entity) =>
        entity is { hasQuest: true, quest.data.isComplete: false } && entity.quest.data.current >= entity.quest.data.goal;

    protected override void Execute(List<QuestEntity> entities)
    {
        foreach (var entity in entities)
        {
            entity.quest.data.isComplete = true;
            entity.ReplaceQuest(entity.quest.data);
            if (entity.hasCampQuest)
                TutorialEvents.OnDailyQuestCompleted.Dispatch();
        }
    }
}
