namespace Quorvel.Pinegrove;

/// <summary>
/// Knows for each quest that asks for objects which of them lie on the board, and for each object which quests want it.
/// A quest is complete as long as all it asks for lies there.
/// </summary>
public sealed class ObjectConsumeQuestObjectTrackingSystem : IExecuteSystem
{
    private readonly GameContext gameContext;
    private readonly PlayerContext playerContext;
    private readonly List<string> emptied = [];
    private readonly IGroup<QuestEntity> quests;
    private readonly ICollector<QuestEntity> changedQuests;
    private readonly ICollector<GameEntity> changedObjects;

    public ObjectConsumeQuestObjectTrackingSystem(Contexts contexts)
    {
        (gameContext, playerContext) = (contexts.game, contexts.player);
        quests = contexts.quest.GetGroup(QuestMatcher.AllOf(QuestMatcher.Quest, QuestMatcher.ObjectConsumeQuest));
        changedQuests = contexts.quest.CreateCollector(QuestMatcher.ObjectConsumeQuest);
        changedObjects = contexts.game.CreateCollector(
            GameMatcher.AllOf(GameMatcher.CampObject, GameMatcher.View).NoneOf(GameMatcher.DeadObject).AddedOrRemoved());
        contexts.quest.GetGroup(QuestMatcher.ObjectConsumeQuestTracking).EntityRemoved += OnTrackingRemoved;
    }

    public void Execute()
    {
        if (changedObjects.Count > 0)
        {
            var objects = changedObjects.GetEntities();
            changedObjects.Clear();
            foreach (var quest in quests.GetEntities())
                UpdateQuest(quest, objects);
        }
        if (changedQuests.Count > 0)
        {
            var changed = changedQuests.GetEntities();
            changedQuests.Clear();
            foreach (var quest in changed.Where(static quest => quest is { hasObjectConsumeQuest: true, hasQuest: true }))
                Gather(quest);
        }
    }

    /// <summary>Whether the object could be handed in as one of that id.</summary>
    internal static bool Qualifies(GameEntity entity, string id) =>
        entity.CanBeTaken() && entity.id.value == id;

    /// <summary>The quest no longer wants the object.</summary>
    private static void Release(GameEntity entity, QuestEntity quest)
    {
        if (!entity.IsEnabled || !entity.hasCanBeUsedForQuest)
            return;
        entity.canBeUsedForQuest.quests.Remove(quest);
        if (entity.canBeUsedForQuest.quests.Count == 0)
            entity.RemoveCanBeUsedForQuest();
        else
            entity.ReplaceCanBeUsedForQuest(entity.canBeUsedForQuest.quests); // its mark may be another one now
    }

    /// <summary>A quest may end without its objects, and then nobody wants them any more.</summary>
    private static void OnTrackingRemoved(IGroup<QuestEntity> group, QuestEntity quest, int index, IComponent tracking)
    {
        if (quest.hasObjectConsumeQuestTracking)
            return; // It has only been replaced.
        foreach (var entity in ((ObjectConsumeQuestTrackingComponent)tracking).collectedObjects.Values.SelectMany(static objects => objects))
            Release(entity, quest);
    }

    /// <summary>Looks for everything that the quest asks for. Whatever a quest names is known from then on and no discovery.</summary>
    private void Gather(QuestEntity quest)
    {
        var discovered = playerContext.playerDataEntity!.discoveryBook.discoveredObjects;
        var wanted = quest.objectConsumeQuest.objects.Keys;
        UpdateQuest(quest, [.. wanted.SelectMany(gameContext.GetEntitiesWithId)]);
        discovered.AddRange(wanted.Except(discovered).ToArray());
    }

    private void UpdateQuest(QuestEntity quest, GameEntity[] objects)
    {
        // A saved quest may say that all is there, and be wrong by now.
        var isChanged = !quest.hasObjectConsumeQuestTracking;
        if (isChanged)
            quest.AddObjectConsumeQuestTracking([]);
        var (wanted, atHand) = (quest.objectConsumeQuest.objects, quest.objectConsumeQuestTracking.collectedObjects);
        isChanged |= Prune(quest, wanted, atHand);
        foreach (var entity in objects)
        {
            if (!entity.IsEnabled || !entity.hasId || !wanted.ContainsKey(entity.id.value) || !Qualifies(entity, entity.id.value))
                continue;
            if (!atHand.TryGetValue(entity.id.value, out var list))
                atHand.Add(entity.id.value, list = []);
            if (list.Contains(entity))
                continue;
            list.Add(entity);
            isChanged = true;
            entity.ReplaceCanBeUsedForQuest([.. entity.hasCanBeUsedForQuest ? entity.canBeUsedForQuest.quests : [], quest]);
        }
        if (!isChanged)
            return;
        quest.quest.data.isComplete = HasAll(wanted, atHand);
        quest.ReplaceQuest(quest.quest.data);
        quest.ReplaceObjectConsumeQuestTracking(atHand);
    }

    private bool Prune(QuestEntity quest, OrderedDictionary<string, int> wanted, OrderedDictionary<string, List<GameEntity>> atHand)
    {
        var isChanged = false;
        emptied.Clear();
        foreach (var (id, objects) in atHand)
        {
            for (var i = objects.Count - 1; i >= 0; i--)
            {
                if (wanted.ContainsKey(id) && Qualifies(objects[i], id))
                    continue;
                Release(objects[i], quest);
                objects.RemoveAt(i);
                isChanged = true;
            }
            if (objects.Count == 0)
                emptied.Add(id);
        }
        foreach (var id in emptied)
            atHand.Remove(id);
        return isChanged;
    }

    /// <summary>Whether there are enough objects of each wanted kind.</summary>
    internal static bool HasAll(OrderedDictionary<string, int> wanted, OrderedDictionary<string, List<GameEntity>>? atHand) =>
        wanted.All(wish => (atHand?.GetValueOrDefault(wish.Key)?.Count ?? 0) >= wish.Value);
}
