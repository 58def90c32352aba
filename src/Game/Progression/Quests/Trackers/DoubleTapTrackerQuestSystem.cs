namespace Quorvel.Pinegrove;

/// <summary>Counts taps that make an object do something, single ones as well.</summary>
public sealed class DoubleTapTrackerQuestSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game, GameMatcher.ExecuteTapAction)
{
    private readonly IGroup<QuestEntity> quests = contexts.quest.GetGroup(QuestMatcher.AllOf(QuestMatcher.Quest, QuestMatcher.DoubleTapTracker));

    protected override bool Filter(GameEntity entity) => true;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            QuestHelper.Count(quests, quest =>
                QuestHelper.IsValidObject(entity, quest.doubleTapTracker.objectIds, quest.doubleTapTracker.chainIds, quest.doubleTapTracker.tags));
        }
    }
}
