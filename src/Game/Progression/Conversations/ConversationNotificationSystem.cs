namespace Quorvel.Pinegrove;

/// <summary>Keeps the badge that says whether somebody wants to talk.</summary>
public sealed class ConversationNotificationSystem(Contexts contexts) : ReactiveSystem<QuestEntity>(contexts.quest, Ready.AddedOrRemoved())
{
    private static readonly Matcher<QuestEntity> Ready = QuestMatcher.AllOf(QuestMatcher.Conversation, QuestMatcher.ConversationUnlocked);

    private readonly GameContext gameContext = contexts.game;
    private readonly IGroup<QuestEntity> ready = contexts.quest.GetGroup(Ready);

    protected override bool Filter(QuestEntity entity) => true;

    protected override void Execute(List<QuestEntity> entities)
    {
        var notifications = gameContext.inGameNotification.notifications;
        notifications[Constants.UI.CONVERSATION_UNLOCKED_BADGE_ID] = ready.Count > 0 ? 1 : 0;
        gameContext.ReplaceInGameNotification(notifications);
    }
}
