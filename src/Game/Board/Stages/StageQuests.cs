using SavedStage = Quorvel.Pinegrove.DataService.SaveData_Map;

namespace Quorvel.Pinegrove;

/// <summary>The quests and conversations of the stage: brings them back from its save, and repairs what an update of the content has broken.</summary>
public sealed class StageQuests(Contexts contexts)
{
    /// <summary>No stage has it any more; old saves may.</summary>
    private const string RetiredConversation = "rowan_final";

    /// <summary>Asked for in place of objects that the game no longer has.</summary>
    private const string SubstituteObject = "tree_3";

    private readonly PlayerContext playerContext = contexts.player;
    private readonly QuestContext questContext = contexts.quest;
    private readonly IGroup<QuestEntity> givenQuests = contexts.quest.GetGroup(QuestMatcher.QuestGiver);
    private readonly IGroup<QuestEntity> stageConversations = contexts.quest.GetGroup(QuestMatcher.Conversation);

    /// <summary>No conversation is there or on its way.</summary>
    public bool IsAllTold => stageConversations.Count == 0 && questContext.GetGroup(QuestMatcher.CreateConversation).Count == 0;

    /// <summary>On the first visit the stage opens with its first conversation.</summary>
    public void LoadStageQuests(StageConfigComponent config, SavedStage? record)
    {
        var player = playerContext.playerDataEntity!;
        LoadCompletedConversations(player, record);
        var completed = playerContext.completedConversations.ids;
        var available = FindNewConversations(player, completed);

        questContext.RestoreGroup(record?.stageQuests, RestoreQuest);

        var intro = string.IsNullOrEmpty(config.introConversation) ? null : config.introConversation;
        var startsAtOnce = intro != null && string.IsNullOrEmpty(ConfigManager.GetConfigEntity(intro)?.conversationConfig.requiredTaskChainId);
        if (record?.stageConversations is { } conversations)
            questContext.RestoreGroup(conversations, entity => RestoreConversation(entity, startsAtOnce ? intro : null));
        else if (intro != null)
            CreateConversationSystem.CreateConversation(intro).isStartConversation = startsAtOnce;

        if (available.Count > 0)
            CreateNewConversations(player, completed, available);
        // The game may have ended in the moment in which the last conversation had.
        if (contexts.game.IsInCamp && IsAllTold)
            FillerTasksSystem.CreateFiller();
    }

    /// <summary>Each stage has its own list. Old saves kept that of the camp with the player.</summary>
    private void LoadCompletedConversations(PlayerEntity player, SavedStage? record)
    {
        // First, because there may be only one list at a time.
        List<string> held = [];
        if (player.hasCompletedConversations)
        {
            held = player.completedConversations.ids ?? held;
            player.RemoveCompletedConversations();
        }
        var entity = record?.completedConversationData is { } saved
            ? playerContext.DeserializeEntity(saved, skipBroken: true)
            : playerContext.CreateEntity();
        if (entity.hasCompletedConversations)
        {
            entity.completedConversations.ids.AddRange(held.Except(entity.completedConversations.ids).ToArray());
            return;
        }
        entity.AddCompletedConversations(held);
        if (!player.hasNewConversations)
            return;
        entity.ReplaceNewConversations(player.newConversations.ids);
        player.RemoveNewConversations();
    }

    /// <summary>After an update of the game: the conversations that could be held by now, had they been there before.</summary>
    private static List<string> FindNewConversations(PlayerEntity player, List<string> completed)
    {
        if (Preferences.GetInt(Constants.Game.GAME_UPDATED, 0) != 1)
            return [];
        Preferences.Delete(Constants.Game.GAME_UPDATED);
        CompleteRequirements(completed, completed);
        var available =
            from record in ConfigManager.GetConfigEntities(ConfigMatcher.ConversationConfig)
            let required = record.conversationConfig.requiredConversationsList
            where required != null && !completed.Contains(record.id.value) && required.All(completed.Contains)
            select record.id.value;
        return [.. (player.hasNewConversations ? player.newConversations.ids ?? [] : []).Union(available)];
    }

    /// <summary>Whoever has held a conversation must have held all that come before it.</summary>
    private static void CompleteRequirements(List<string> completed, IEnumerable<string> held)
    {
        var queue = new Queue<string>(held);
        while (queue.TryDequeue(out var id))
        {
            if (!ConfigManager.TryGetConfigEntity(id, out var record) || !record.hasConversationConfig)
                continue;
            foreach (var required in record.conversationConfig.requiredConversationsList ?? [])
            {
                if (completed.Contains(required))
                    continue;
                completed.Add(required);
                queue.Enqueue(required);
            }
        }
    }

    private static void RestoreQuest(QuestEntity quest)
    {
        if ((quest.hasQuestGiver && quest.questGiver.conversationId == RetiredConversation)
            || (quest.hasId && !ConfigManager.ConfigEntityExists(quest.id.value)))
        {
            quest.Destroy();
            return;
        }
        if (quest.hasObjectConsumeQuest)
        {
            var objects = quest.objectConsumeQuest.objects;
            foreach (var id in objects.Keys.Where(static id => !ConfigManager.ConfigEntityExists(id)).ToArray())
            {
                objects.Remove(id);
                objects.TryAdd(SubstituteObject, 1);
            }
        }
    }

    /// <summary>
    /// What was on its way when the stage was saved has arrived. Only what is still missing decides whether that was all. It is paid when
    /// the stage is there: until then the save keeps the stage's old record beside the player's new one, and the next start would pay again.
    /// </summary>
    public void FinishDeliveries()
    {
        foreach (var quest in questContext.GetGroup(QuestMatcher.ObjectConsumeQuest).GetEntities())
        {
            if (CollectObjectConsumeQuestSystem.IsAllRequirementsCompleted(quest))
                quest.AddCollectQuest(quest.hasActiveCollectQuestAnimations ? quest.activeCollectQuestAnimations.position : Vector2.Zero);
            if (quest.hasActiveCollectQuestAnimations)
                quest.RemoveActiveCollectQuestAnimations();
        }
    }

    /// <param name="intro">The conversation that opens the stage by itself, if any.</param>
    private void RestoreConversation(QuestEntity entity, string? intro)
    {
        if (!entity.hasId || !entity.hasConversation || entity.id.value == RetiredConversation
            || !ConfigManager.TryGetConfigEntity(entity.id.value, out var config) || !config.hasConversationConfig)
        {
            entity.Destroy();
            return;
        }
        var conversation = entity.conversation;
        conversation.requiredTasks.RemoveAll(static id => !ConfigManager.ConfigEntityExists(id));
        conversation.completedTasks.RemoveAll(static id => !ConfigManager.ConfigEntityExists(id));
        if (!HasQuestOfConversation(entity.id.value))
            entity.isConversationUnlocked = true;
        if (!entity.isConversationUnlocked && config.conversationConfig.requiredTaskChainId is { } chain)
            AddInsertedTasks(conversation, chain);
        if (entity.id.value == intro)
        {
            entity.isStartConversation = true;
            AppServices.DB.Remove(FillerTasksSystem.ContentEnded);
        }
    }

    /// <summary>Tasks that an update put into the chain count as done when the player is past them.</summary>
    private void AddInsertedTasks(ConversationComponent conversation, string chain)
    {
        foreach (var quest in contexts.config.GetEntitiesWithQuestChain(chain))
        {
            var id = quest.id.value;
            if (conversation.requiredTasks.Contains(id))
                continue;
            conversation.requiredTasks.Add(id);
            if (IsAnyNextTaskCompleted(conversation.completedTasks, id))
                conversation.completedTasks.Add(id);
        }
    }

    private bool HasQuestOfConversation(string conversationId) =>
        givenQuests.GetEntities().Any(quest => quest.questGiver.conversationId == conversationId);

    private bool IsAnyNextTaskCompleted(List<string> completedTasks, string taskId)
    {
        var queue = new Queue<string>([taskId]);
        var known = new HashSet<string> { taskId };
        while (queue.TryDequeue(out var id))
        {
            if (completedTasks.Contains(id) || givenQuests.GetEntities().Any(quest => quest.hasId && quest.id.value == id))
                return true;
            if (!ConfigManager.TryGetConfigEntity(id, out var record) || !record.hasQuestConfig)
                continue;
            foreach (var next in (record.questConfig.nextQuestIds ?? []).Where(known.Add))
                queue.Enqueue(next);
        }
        return false;
    }

    private void CreateNewConversations(PlayerEntity player, List<string> completed, List<string> available)
    {
        CompleteRequirements(completed, completed.Concat(stageConversations.GetEntities().Select(static entity => entity.id.value)));
        foreach (var id in available)
        {
            if (!completed.Contains(id) && questContext.GetEntitiesWithId(id).Length == 0)
                CreateConversationSystem.CreateConversation(id);
        }
        if (player.hasNewConversations)
            player.RemoveNewConversations();
    }
}
