namespace Quorvel.Pinegrove;

/// <summary>Brings the first offer of a stage, once the talk that promises it is over. A new talk always follows.</summary>
public sealed class UnlockShopObjectOfferSystem(Contexts contexts) : ReactiveSystem<QuestEntity>(contexts.quest, QuestMatcher.Conversation)
{
    private readonly GameContext gameContext = contexts.game;
    private readonly PlayerContext playerContext = contexts.player;

    protected override bool Filter(QuestEntity entity) => true;

    protected override void Execute(List<QuestEntity> entities)
    {
        if (!gameContext.hasStage || playerContext.hasShopObjectOffer || !playerContext.hasCompletedConversations)
            return;
        var talk = ConfigManager.GetConfigEntity(gameContext.stage.id)!.stageConfig.shopObjectOfferUnlockConversation;
        if (talk != null && playerContext.completedConversations.ids.Contains(talk))
            playerContext.isCreateShopObjectOffer = true;
    }
}
