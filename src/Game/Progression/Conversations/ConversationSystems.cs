namespace Quorvel.Pinegrove;

/// <summary>The way of a conversation. The order is behaviour: what a completed one brings must be there before anybody finds that nothing is left.</summary>
public sealed class ConversationSystems : Feature
{
    public ConversationSystems(Contexts contexts, UIManager screens) : base("ConversationSystems")
    {
        Add(new ConversationQuestTrackerSystem(contexts));
        Add(new UnlockConversationSystem(contexts));
        Add(new CreateConversationSystem(contexts));
        Add(new StartConversationSystem(contexts, screens));
        Add(new CompleteConversationSystem(contexts, screens));
        Add(new StartNextConversationSystem(contexts));
        Add(new FillerTasksSystem(contexts, screens));
    }
}
