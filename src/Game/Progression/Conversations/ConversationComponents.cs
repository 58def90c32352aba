using System.Runtime.Serialization;
using Newtonsoft.Json;
using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// <summary>A conversation: what must come before it, who holds it and what it pays.</summary>
[Config]
public sealed class ConversationConfig : IComponent
{
    public string dialogueAsset;

    [RefersTo(typeof(QuestConfig))]
    public string? requiredTaskChainId;

    [JsonProperty]
    [RefersTo(typeof(ConversationConfig))]
    private string? requiredConversations = null;

    public string[]? requiredConversationsList;
    public string actorId;

    [RefersTo(typeof(ActionConfig))]
    public string? completeAction;

    [OnDeserialized]
    private void OnDeserialized(StreamingContext context)
    {
        if (!string.IsNullOrEmpty(requiredConversations))
            requiredConversationsList = requiredConversations.Split(',', StringSplitOptions.TrimEntries);
    }
}

/// <summary>A conversation in play, with the quests it waits for.</summary>
[Quest, Event(Any, Removed), Event(Any, Added, priority: 1)]
public sealed class ConversationComponent : IComponent
{
    public List<string> requiredTasks;
    public List<string> completedTasks;
}

/// <summary>Request: offer a conversation.</summary>
[Quest]
public sealed class CreateConversationComponent : IComponent
{
    public string id;
}

/// <summary>The conversation can be held.</summary>
[Quest, Event(Self, Added), Event(Any, Added), Event(Any, Removed)]
public sealed class ConversationUnlockedComponent : IComponent;

/// <summary>Request: hold the conversation.</summary>
[Quest]
public sealed class StartConversationComponent : IComponent;

/// <summary>The conversation has been held.</summary>
[Quest, Cleanup(CleanupMode.DestroyEntity)]
public sealed class CompleteConversationComponent : IComponent;

/// <summary>Conversations held on the stage, in order.</summary>
[Player, Unique]
public sealed class CompletedConversationsComponent : IComponent
{
    public List<string> ids;
}

/// <summary>Conversations that were open when the stage was saved.</summary>
[Player]
public sealed class NewConversationsComponent : IComponent
{
    public List<string> ids;
}
