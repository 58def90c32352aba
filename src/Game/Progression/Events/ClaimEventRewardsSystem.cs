namespace Quorvel.Pinegrove;

/// <summary>
/// Pays what the player has reached on the reward track, and the rest if it is bought, and clears the event away with its
/// stage. The gifts are for the camp: elsewhere the event waits until the player has gone home.
/// </summary>
public sealed class ClaimEventRewardsSystem(Contexts contexts) : ReactiveSystem<PlayerEntity>(
    contexts.player, PlayerMatcher.AllOf(PlayerMatcher.GameEvent, PlayerMatcher.ClaimEventRewards))
{
    private readonly PlayerContext playerContext = contexts.player;
    private readonly GameContext gameContext = contexts.game;
    private readonly ActionContext actionContext = contexts.action;

    protected override void Execute(List<PlayerEntity> entities)
    {
        foreach (var entity in entities)
        {
            if (gameContext.IsInCamp && gameContext.IsStateSettled())
                Claim(entity);
            else
            {
                entity.RemoveClaimEventRewards();
                GameEventNews.LeaveForRewards(entity);
            }
        }
    }

    private void Claim(PlayerEntity gameEvent)
    {
        var (id, stageId) = (gameEvent.gameEvent.eventId, ConfigManager.GetConfigEntity(gameEvent.gameEvent.eventId)!.eventConfig.stageId);
        var unreached = GameEventHelper.GetUncompletedRewards(gameEvent);
        var price = GameEventHelper.GetUncompletedRewardGemCost(gameEvent);
        if (gameEvent.claimEventRewards.all && GameServices.Wallet.CanAfford(Constants.Currencies.GEM, price))
        {
            if (price > 0)
                GameServices.Wallet.Pay(Constants.Currencies.GEM, price, "event_reward", id);
            Give(unreached);
        }
        Give(GameEventHelper.GetCompletedRewards(gameEvent));

        // Next time the event begins anew, its lands under mist. All of it is written with the player's gifts or not at all.
        // Whatever was bought or given there and never found room waits in the camp from now on, as does what lay in a backpack.
        new SavedObjects(gameContext, GameServices.Entity).Restore(GameServices.Data.ClearStage(stageId), hasBackpack: false);
        playerContext.playerDataEntity!.unlockedLands.stages.Remove(stageId);
        gameEvent.Destroy();
    }

    private void Give(IEnumerable<string> actions)
    {
        foreach (var action in actions)
            actionContext.ExecuteAction(action, new ActionInfoComponent.Info { source = "event_reward" });
    }
}
