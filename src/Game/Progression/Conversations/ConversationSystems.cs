using Hollowmarch.Ecs;

namespace Quorvel.Pinegrove;

/// <summary>Conversations are unlocked, opened, completed and followed by the next ones, in this order.</summary>
public sealed class ConversationSystems : Feature
{
    public ConversationSystems(Contexts contexts) : base("ConversationSystems")
    {
        // Add(new ConversationQuestTrackerSystem(contexts));

        // Add(new UnlockConversationSystem(contexts));

        // Add(new CreateConversationSystem(contexts));

        // Add(new StartConversationSystem(contexts));

        // Add(new CompleteConversationSystem(contexts));

        // Add(new StartNextConversationSystem(contexts));

        // Add(new FillerTasksSystem(contexts));
    }
}
