namespace Quorvel.Pinegrove;

/// <summary>Pays for a conversation that has been held, and notes it.</summary>
public sealed class CompleteConversationSystem(Contexts contexts, UIManager screens) : ReactiveSystem<QuestEntity>(contexts.quest,
    QuestMatcher.AllOf(QuestMatcher.Conversation, QuestMatcher.CompleteConversation))
{
    private readonly ActionContext actionContext = contexts.action;
    private readonly PlayerContext playerContext = contexts.player;

    protected override void Execute(List<QuestEntity> entities)
    {
        foreach (var entity in entities)
        {
            var record = ConfigManager.GetConfigEntity(entity)!;
            var id = record.id.value;
            Pay(record.conversationConfig.completeAction, id);
            playerContext.completedConversations.ids.Add(id);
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
            screens.ShowPopup(UIIDs.Popups.CONVERSATION_REWARD, new ConversationRewardPopupProperties
            {
                rewards = rewards,
                onClose = () => AskForRating(conversationId),
            });
        }
    }

    private void AskForRating(string conversationId)
    {
        if (playerContext.playerDataEntity is { metrics.data.ratedUs: false } && GeneralVariablesConfig.Instance.rateUsConversationIdList.Contains(conversationId))
            screens.PopupQueue.Add(new PopupQueueEntry(UIIDs.Popups.RATE_US));
    }
}
