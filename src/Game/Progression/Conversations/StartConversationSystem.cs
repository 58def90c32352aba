namespace Quorvel.Pinegrove;

/// <summary>Plays the dialogue of a conversation. One that was asked for meanwhile, or closed half-way, can be started again.</summary>
public sealed class StartConversationSystem(Contexts contexts, UIManager screens) : ReactiveSystem<QuestEntity>(contexts.quest,
    QuestMatcher.AllOf(QuestMatcher.Conversation, QuestMatcher.StartConversation))
{
    /// <summary>The player has heard the dialogue, or skipped it.</summary>
    public static void OnDialogueFinished(QuestEntity entity)
    {
        if (entity is { IsEnabled: true, hasConversation: true, isStartConversation: true })
            entity.isCompleteConversation = true;
    }

    protected override void Execute(List<QuestEntity> entities)
    {
        foreach (var entity in entities)
        {
            if (screens.IsOpen(UIIDs.Popups.DIALOGUE))
                entity.isStartConversation = false;
            else
                Play(entity);
        }
    }

    private void Play(QuestEntity entity)
    {
        var dialogue = ConfigManager.GetConfigEntity(entity)!.conversationConfig.dialogueAsset;
        screens.ShowPopup(UIIDs.Popups.DIALOGUE, new DialoguePopupProperties { dialogueId = dialogue, onFinished = () => OnDialogueFinished(entity) });
        screens.OnPopupClosed += OnClosed;

        void OnClosed(string id)
        {
            if (id != UIIDs.Popups.DIALOGUE)
                return;
            screens.OnPopupClosed -= OnClosed;
            if (entity is { IsEnabled: true, isCompleteConversation: false })
                entity.isStartConversation = false;
        }
    }
}
