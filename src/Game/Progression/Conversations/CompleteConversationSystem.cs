using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Pays for a conversation that has been held, and notes it.</summary>
public sealed class CompleteConversationSystem(Contexts contexts) : ReactiveSystem<QuestEntity>(contexts.quest,
    QuestMatcher.AllOf(QuestMatcher.Conversation, QuestMatcher.CompleteConversation))
{
    /// <summary>Seconds in which the reward reaches its places, and the player sees what it is good for.</summary>
    private const float TimeForReward = 5;

    private readonly ActionContext actionContext = contexts.action;
    private readonly PlayerContext playerContext = contexts.player;
    private readonly IGroup<GameEntity> lands = contexts.game.GetGroup(GameMatcher.LockedLand);

    protected override void Execute(List<QuestEntity> entities)
    {
        foreach (var entity in entities)
        {
            var record = ConfigManager.GetConfigEntity(entity)!;
            var id = record.id.value;
            Pay(record.conversationConfig.completeAction, id);
            playerContext.completedConversations.ids.Add(id);
            StepButton.Tell(id);
            AnalyticsUtils.SendConversationEvent(record, Constants.Analytics.COMPLETE_STEP);
        }
    }

    private void Pay(string? action, string conversationId)
    {
        if (string.IsNullOrEmpty(action) || !actionContext.ExecuteAction(action, new() { source = "conversation" }))
            return;
        var rewards = ActionExtensions.GetActionContent(action);
        if (rewards.Count > 0)
        {
            UIManager.Instance!.ShowPopup(UIIDs.Popups.CONVERSATION_REWARD, new ConversationRewardPopupProperties
            {
                rewards = rewards,
                isLandFirst = ActionExtensions.OpensNextLand(action) && lands.GetEntities().Any(static land => !land.hasPremiumLand),
                onClose = () => AskForRating(conversationId),
            });
        }
    }

    private void AskForRating(string conversationId)
    {
        if (playerContext.playerDataEntity is not { metrics.data.ratedUs: false } || !GeneralVariablesConfig.Instance.rateUsConversationIdList.Contains(conversationId))
            return;
        var screens = UIManager.Instance!;
        var key = screens.PopupQueue.BlockQueue();
        screens.PopupQueue.Add(new PopupQueueEntry(UIIDs.Popups.RATE_US));
        SceneAttachment.AttachCoroutine(Ask());

        IEnumerator<Wait?> Ask()
        {
            yield return SceneAttachment.AttachCoroutine(CalmMoment.Await(TimeForReward));
            screens.PopupQueue.UnblockQueue(key);
        }
    }
}
