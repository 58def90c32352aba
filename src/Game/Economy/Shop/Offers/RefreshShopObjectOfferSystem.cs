namespace Quorvel.Pinegrove;

/// <summary>Sells a new offer: the old one is over in the same frame.</summary>
public sealed class RefreshShopObjectOfferSystem(Contexts contexts)
    : ReactiveSystem<PlayerEntity>(contexts.player, PlayerMatcher.RefreshShopObjectOffer)
{
    protected override void Execute(List<PlayerEntity> entities)
    {
        var tuning = GeneralVariablesConfig.Instance;
        var (currency, price) = (tuning.shopObjectOfferRefreshCurrency!, tuning.shopObjectOfferRefreshCurrencyAmount);
        foreach (var offer in entities)
        {
            if (offer.hasShopObjectOfferTime && GameServices.Wallet.TryPay(currency, price, "shop_refresh"))
                offer.shopObjectOfferTime.remainingTime = 0;
            offer.isRefreshShopObjectOffer = false;
        }
    }
}
