namespace Quorvel.Pinegrove;

/// <summary>Sells a single product of the store. It closes when something was bought.</summary>
public abstract class StorePopup<TProperties> : Popup<TProperties> where TProperties : PopupProperties
{
    private const float PriceSize = 50;

    public TextButton buyButton;

    /// <summary>The record of the product.</summary>
    protected abstract string ProductId { get; }

    /// <summary>Whether the product may be bought, once its price is known.</summary>
    protected virtual bool CanBuy => true;

    private string? StoreId => ConfigManager.GetConfigEntity(ProductId)!.GetBundleID();

    /// <summary>Reports how far the player has come towards buying.</summary>
    protected abstract void SendFunnelEvent(string type);

    public override void Renew() => UpdatePrice();

    protected override void OnInitialized() => buyButton.Button.Clicked += OnBuyButtonClicked;

    protected override void OnBeforeAppear()
    {
        Subscriptions.Add(() => GameServices.Shop.OnStoreUpdate += Close, () => GameServices.Shop.OnStoreUpdate -= Close);
        if (!UpdatePrice())
            Subscriptions.Add(() => GameServices.Shop.OnInitialized += OnStoreReady, () => GameServices.Shop.OnInitialized -= OnStoreReady);
    }

    /// <summary>False while the store has not told the price.</summary>
    private bool UpdatePrice()
    {
        var price = GameServices.Shop.GetPriceString(StoreId);
        buyButton.ShowPrice(price, CanBuy);
        buyButton.Label.FontSize = PriceSize;
        return price != null;
    }

    private void OnStoreReady() => UpdatePrice();

    private void OnBuyButtonClicked()
    {
        SendFunnelEvent("itemClicked");
        AnalyticsUtils.SendUIEvent("buy", GetType().Name);
        if (StoreId is { } id)
            GameServices.Shop.Purchase(id);
    }
}
