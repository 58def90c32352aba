using Newtonsoft.Json;
using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// <summary>Progress of a quest.</summary>
[Quest, Event(Self, Added), Event(Any, Added)]
public sealed class QuestComponent : IComponent
{
    public QuestData data;
}

/// <summary>Changed in place; whoever does so replaces the component to tell the listeners.</summary>
public sealed class QuestData
{
    public float current;
    public float goal;
    public bool isComplete;
    public bool isCollected;
}

/// <summary>The quest shows in the task list. Without a main one, side quests follow each other.</summary>
[Config, Quest, Event(Any, Removed), Event(Any, Added, priority: 1)]
public sealed class CampQuestComponent : IComponent
{
    public bool isMainQuest;
}

/// <summary>The first quest of the chain that a quest belongs to.</summary>
[Config]
public sealed class QuestChainComponent : IComponent
{
    [EntityIndex]
    [RefersTo(typeof(QuestConfig))]
    public string chainStartQuestId;
}

/// <summary>The conversation that gave the quest.</summary>
[Quest]
public sealed class QuestGiverComponent : IComponent
{
    public string conversationId;
}

/// <summary>Request: give the player a quest.</summary>
[Quest]
public sealed class CreateQuestCmdComponent : IComponent
{
    public string id;
}

/// <summary>Request: pay the quest's reward, seen at a place in the world.</summary>
[Quest]
public sealed class CollectQuestComponent : IComponent
{
    public Vector2 position;
}

/// <summary>Request: hand in the objects that the quest asks for; they fly to a place in the world.</summary>
[Quest]
public sealed class CollectQuestWithAnimationComponent : IComponent
{
    public Vector2 position;
}

/// <summary>Handed-in objects that are still flying.</summary>
[Quest, Event(Self, Added), Event(Self, Removed)]
public sealed class ActiveCollectQuestAnimations : IComponent
{
    public Vector2 position;
    public List<ActiveCollectAnimation> waitingAnimations;
}

/// <summary>One flying object. Its picture is gone after saving and loading.</summary>
public sealed class ActiveCollectAnimation(FloatingImage? floatingImage, string objectId)
{
    [JsonIgnore]
    public FloatingImage? floatingImage = floatingImage;
    public string objectId = objectId;
}

/// <summary>Objects that fly to the quest to show its progress.</summary>
[Quest, Event(Self, Added)]
public sealed class QuestProgressionWithAnimationComponent : IComponent
{
    public List<Data> list;

    public sealed class Data
    {
        public string id;
        public Vector2 startPosition;
        public FloatingImage? image;
    }
}

/// <summary>Quests that the object can be handed in for.</summary>
[Game, Event(Self, Added), Event(Self, Removed)]
public sealed class CanBeUsedForQuestComponent : IComponent
{
    public List<QuestEntity> quests;
}
