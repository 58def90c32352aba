namespace Quorvel.Pinegrove;

/// <summary>
/// Hands in what lies on the board: the objects fly to the quest, and when the last one has landed and nothing is missing,
/// the quest is paid.
/// </summary>
public sealed class CollectObjectConsumeQuestSystem(Contexts contexts) : IExecuteSystem
{
    private const float FlightSpeed = 2;

    private readonly ICollector<QuestEntity> requests = contexts.quest.CreateCollector(QuestMatcher.CollectQuestWithAnimation);

    public void Execute()
    {
        if (requests.Count == 0)
            return;
        var quests = requests.GetEntities();
        requests.Clear();
        foreach (var quest in quests.Where(static quest => quest.hasCollectQuestWithAnimation))
        {
            if (quest is { hasObjectConsumeQuest: true, hasObjectConsumeQuestTracking: true })
                Deliver(quest, quest.collectQuestWithAnimation.position);
            // Nothing will land at a task that asks for nothing.
            if (quest is { hasObjectConsumeQuest: true, hasActiveCollectQuestAnimations: false, hasCollectQuest: false } && IsAllRequirementsCompleted(quest))
                quest.AddCollectQuest(quest.collectQuestWithAnimation.position);
            quest.RemoveCollectQuestWithAnimation();
        }
    }

    /// <summary>Whether nothing is left to be handed in.</summary>
    internal static bool IsAllRequirementsCompleted(QuestEntity quest) => quest.objectConsumeQuest.objects?.Values.Any(static count => count > 0) != true;

    private static void Deliver(QuestEntity quest, Vector2 position)
    {
        var wanted = quest.objectConsumeQuest.objects;
        foreach (var (id, objects) in quest.objectConsumeQuestTracking.collectedObjects)
        {
            // The list is as old as the last frame: what has been merged, sold or handed in since belongs to somebody else.
            var given = objects.Where(entity => ObjectConsumeQuestObjectTrackingSystem.Qualifies(entity, id)).Take(wanted.GetValueOrDefault(id)).ToArray();
            foreach (var entity in given)
                CollectObject(quest, entity, position);
        }
        // Whether or not there was anything to give, what the quest can hope for is now counted anew.
        quest.ReplaceObjectConsumeQuest(wanted);
    }

    private static void CollectObject(QuestEntity quest, GameEntity entity, Vector2 position)
    {
        var id = entity.id.value;
        entity.RemoveFromGrid();
        entity.isDestroyed = true;

        var wanted = quest.objectConsumeQuest.objects;
        if (--wanted[id] <= 0)
            wanted.Remove(id);

        if (quest.hasActiveCollectQuestAnimations)
            quest.activeCollectQuestAnimations.position = position;
        else
            quest.AddActiveCollectQuestAnimations(position, []);
        var waiting = quest.activeCollectQuestAnimations.waitingAnimations;
        foreach (var image in FloatingImageManager.Instance!.FlyWorld(
            "camp_object", entity.position.value, position, 1, scaleDown: true, metadata: id, reachTargetId: null,
            image => OnLanded(quest, image), new ObjectCollectFloatingImageMovement(), FlightSpeed))
            waiting.Add(new ActiveCollectAnimation(image, id));
    }

    private static void OnLanded(QuestEntity quest, FloatingImage image)
    {
        if (quest is not { IsEnabled: true, hasObjectConsumeQuest: true, hasActiveCollectQuestAnimations: true })
            return;
        var (position, waiting) = (quest.activeCollectQuestAnimations.position, quest.activeCollectQuestAnimations.waitingAnimations);
        var index = GetAnimationIndex(waiting, image);
        if (index < 0)
            return;
        waiting.RemoveAt(index);
        quest.ReplaceActiveCollectQuestAnimations(position, waiting);
        if (waiting.Count > 0)
            return;
        if (IsAllRequirementsCompleted(quest) && !quest.hasCollectQuest)
            quest.AddCollectQuest(position);
        quest.RemoveActiveCollectQuestAnimations();
    }

    private static int GetAnimationIndex(List<ActiveCollectAnimation> animations, FloatingImage image) =>
        animations.FindIndex(animation => animation.floatingImage == image);
}
