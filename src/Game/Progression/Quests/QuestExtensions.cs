namespace Quorvel.Pinegrove;

public static class QuestExtensions
{
    /// <summary>Notes an object that the quest has taken from the board, for whoever shows its way to the quest.</summary>
    public static void AddQuestProgressionAnimation(this QuestEntity quest, GameEntity entity)
    {
        if (entity is not { hasId: true, hasPosition: true })
            return;
        var list = quest.hasQuestProgressionWithAnimation ? quest.questProgressionWithAnimation.list : [];
        list.Add(new() { id = entity.id.value, startPosition = entity.position.value });
        quest.ReplaceQuestProgressionWithAnimation(list);
    }

    /// <summary>The villager whose talk the quest leads to. A saved quest may outlive that talk.</summary>
    internal static string? FindGiver(this QuestEntity quest) =>
        quest.hasQuestGiver && ConfigManager.TryGetConfigEntity(quest.questGiver.conversationId, out var talk) && talk.hasConversationConfig
            ? talk.conversationConfig.actorId
            : null;

    internal static int CountAtHand(this QuestEntity quest, string objectId) =>
        quest.hasObjectConsumeQuestTracking ? quest.objectConsumeQuestTracking.collectedObjects.GetValueOrDefault(objectId)?.Count ?? 0 : 0;
}
