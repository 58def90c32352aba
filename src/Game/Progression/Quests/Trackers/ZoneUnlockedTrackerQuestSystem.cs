namespace Quorvel.Pinegrove;

/// <summary>Counts lands that the player opens.</summary>
public sealed class ZoneUnlockedTrackerQuestSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.LockedLand, GameMatcher.Unlock))
{
    private readonly IGroup<QuestEntity> quests = contexts.quest.GetGroup(QuestMatcher.AllOf(QuestMatcher.Quest, QuestMatcher.ZoneUnlockedTracker));

    protected override bool Filter(GameEntity entity) => entity.hasLockedLand;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var land in entities.Select(static entity => entity.lockedLand.index))
            QuestHelper.Count(quests, quest => quest.zoneUnlockedTracker.zoneIndex == -1 || quest.zoneUnlockedTracker.zoneIndex == land);
    }
}
