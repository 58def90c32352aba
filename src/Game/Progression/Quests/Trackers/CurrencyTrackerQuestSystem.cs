namespace Quorvel.Pinegrove;

/// <summary>Counts what the player earns, also what no longer fits into the purse.</summary>
public sealed class CurrencyTrackerQuestSystem(Contexts contexts) : ReactiveSystem<PlayerEntity>(contexts.player, PlayerMatcher.CurrencyAdded)
{
    private readonly IGroup<QuestEntity> quests = contexts.quest.GetGroup(QuestMatcher.AllOf(QuestMatcher.Quest, QuestMatcher.CurrencyTracker));

    protected override void Execute(List<PlayerEntity> entities)
    {
        foreach (var (id, value) in entities.Select(static entity => (entity.currencyAdded.id, entity.currencyAdded.value)))
            QuestHelper.Count(quests, quest => !string.IsNullOrEmpty(quest.currencyTracker.currencyId) && quest.currencyTracker.currencyId == id, (int)value);
    }
}
