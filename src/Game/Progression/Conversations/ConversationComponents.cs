using System.Runtime.Serialization;
using Newtonsoft.Json;
using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// A conversation: what must come before it, who holds it and what it pays.
[Config]
public sealed class ConversationConfig : IComponent
{
    public string dialogueAsset;
    public string? requiredTaskChainId;

    [JsonProperty]
    private string? requiredConversations = null;

    public string[]? requiredConversationsList;
    public string actorId;
    public string? completeAction;

    [OnDeserialized]
    private void OnDeserialized(StreamingContext context)
    {
        if (!string.IsNullOrEmpty(requiredConversations))
            requiredConversationsList = requiredConversations.Split(',', StringSplitOptions.TrimEntries);
    }
}

/// A conversation in play, with the quests it waits for.
[Quest, Event(Any, Removed), Event(Any, Added, priority: 1)]
public sealed class ConversationComponent : IComponent
{
    public List<string> requiredTasks;
    public List<string> completedTasks;
}

/// Request: offer a conversation.
[Quest]
public sealed class CreateConversationComponent : IComponent
{
    public string id;
}

/// The conversation can be held.
[Quest, Event(Self, Added), Event(Any, Added), Event(Any, Removed)]
public sealed class ConversationUnlockedComponent : IComponent;

/// Request: hold the conversation.
[Quest]
public sealed class StartConversationComponent : IComponent;

/// The conversation has been held.
[Quest, Cleanup(CleanupMode.DestroyEntity)]
public sealed class CompleteConversationComponent : IComponent;

/// Conversations held on the stage, in order.
[Player, Unique]
public sealed class CompletedConversationsComponent : IComponent
{
    public List<string> ids;
}

/// Conversations that were open when the stage was saved.
[Player]
public sealed class NewConversationsComponent : IComponent
{
    public List<string> ids;
}
