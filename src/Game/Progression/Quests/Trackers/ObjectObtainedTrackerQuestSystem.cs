namespace Quorvel.Pinegrove;

/// <summary>Counts objects that come onto the board or wake up there. At the end of the frame nothing is new any more.</summary>
public sealed class ObjectObtainedTrackerQuestSystem(Contexts contexts) : IExecuteSystem, ICleanupSystem
{
    private readonly IGroup<QuestEntity> quests = contexts.quest.GetGroup(QuestMatcher.AllOf(QuestMatcher.Quest, QuestMatcher.ObjectObtainedTracker));
    private readonly IGroup<GameEntity> newObjects = contexts.game.GetGroup(GameMatcher.NewObject);
    private readonly ObtainedObjects obtained = new(contexts);

    public void Execute()
    {
        foreach (var entity in obtained.Take())
            Count(entity);
    }

    public void Cleanup()
    {
        if (newObjects.Count == 0)
            return;
        foreach (var entity in newObjects.GetEntities())
            entity.isNewObject = false;
    }

    /// <summary>One object counts for every quest that wants it, also when one of them takes it away.</summary>
    private void Count(GameEntity entity) => QuestHelper.Count(
        quests,
        quest => QuestHelper.IsValidObject(
            entity, quest.objectObtainedTracker.objectIds, quest.objectObtainedTracker.chainIds, quest.objectObtainedTracker.tags),
        onCounted: quest =>
        {
            if (!quest.objectObtainedTracker.destroyObtainedObject)
                return;
            entity.RemoveFromGrid();
            entity.isDestroyed = true;
            quest.AddQuestProgressionAnimation(entity);
        });
}
