namespace Quorvel.Pinegrove;

/// <summary>Counts merged objects, each of them and not their merges.</summary>
public sealed class MergeTrackerQuestSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game, GameMatcher.Merged)
{
    private readonly IGroup<QuestEntity> quests = contexts.quest.GetGroup(QuestMatcher.AllOf(QuestMatcher.Quest, QuestMatcher.MergeTracker));

    protected override bool Filter(GameEntity entity) => true;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            QuestHelper.Count(quests, quest =>
                QuestHelper.IsValidObject(entity, quest.mergeTracker.objectIds, quest.mergeTracker.chainIds, quest.mergeTracker.tags));
        }
    }
}
