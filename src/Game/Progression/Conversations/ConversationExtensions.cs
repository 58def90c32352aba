namespace Quorvel.Pinegrove;

public static class ConversationExtensions
{
    /// <summary>The conversation with this record, from its first task until it has been held.</summary>
    public static QuestEntity? FindConversation(this QuestContext quests, string id) =>
        Array.Find(quests.GetEntitiesWithId(id), static entity => entity.hasConversation);
}
