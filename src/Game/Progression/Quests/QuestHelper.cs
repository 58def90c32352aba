namespace Quorvel.Pinegrove;

/// <summary>What a quest asks for, and what counts for it.</summary>
public static class QuestHelper
{
    /// <summary>Whether the object is one of those named by id, chain or tag. Where nothing is named, nothing counts.</summary>
    public static bool IsValidObject(GameEntity entity, string[]? objectIds, string[]? chainIds, string[]? tags)
    {
        if (!entity.hasId)
            return false;
        if (objectIds?.Contains(entity.id.value) == true)
            return true;
        return ConfigManager.GetConfigEntity(entity) is { } config
            && ((config.hasObjectChain && chainIds?.Contains(config.objectChain.id) == true) || tags?.Any(config.HasTag) == true);
    }

    /// <summary>Counts one happening for every quest of the group that it matters to, and that is not complete yet.</summary>
    internal static void Count(IGroup<QuestEntity> quests, Predicate<QuestEntity> matters, int amount = 1, Action<QuestEntity>? onCounted = null)
    {
        foreach (var quest in quests.GetEntities())
        {
            if (quest.quest.data.isComplete || !matters(quest))
                continue;
            quest.quest.data.current += amount;
            quest.ReplaceQuest(quest.quest.data);
            onCounted?.Invoke(quest);
        }
    }
}
