namespace Quorvel.Pinegrove;

/// <summary>Ends an offer when its time is up, and asks for the next.</summary>
public sealed class ShopObjectOfferTimeSystem(Contexts contexts) : IExecuteSystem
{
    private readonly GameContext gameContext = contexts.game;
    private readonly PlayerContext playerContext = contexts.player;

    public void Execute()
    {
        if (gameContext.gameState.currentState != GameState.Stage || playerContext.shopObjectOfferEntity is not { hasShopObjectOfferTime: true } offer)
            return;
        var time = offer.shopObjectOfferTime;
        if (GameServices.TimeService.CountDown(ref time.remainingTime))
            offer.ReplaceShopObjectOfferTime(time.remainingTime);
        if (offer.shopObjectOfferTime.remainingTime > 0)
            return;
        if (offer.isPlayerData)
        {
            // Saved games may hold it there.
            offer.RemoveShopObjectOffer();
            offer.RemoveShopObjectOfferTime();
        }
        else
        {
            offer.Destroy();
        }
        playerContext.isCreateShopObjectOffer = true;
    }
}
