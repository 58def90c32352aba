namespace Quorvel.Pinegrove;

/// <summary>Says how long the offer lasts, and sells the next one.</summary>
public sealed class UIShopObjectOfferHeader : Behaviour, IUIShopItem, IShopObjectOfferTimeListener, IAnyCurrencyListener
{
    private readonly Subscriptions subscriptions = new();

    public Label objectOfferTimerText = null!;
    public TextButton objectOfferRefreshButton;
    public ButtonRest rest = null!;

    public int Priority => 1;

    private static PlayerContext Player => Contexts.sharedInstance.player;

    private static string Currency => GeneralVariablesConfig.Instance.shopObjectOfferRefreshCurrency!;

    private static int Price => GeneralVariablesConfig.Instance.shopObjectOfferRefreshCurrencyAmount;

    public override void Build()
    {
        var body = ShopCard.Body(SceneObject, new Vector2(900, 128), isFramed: false);
        ShopCard.Text(body, TextLook.SmallName, new Vector2(8, 0), new Vector2(540, 60), text: "Found in the hollow");
        objectOfferTimerText = ShopCard.Clock(body, new Vector2(152, 94));
        objectOfferRefreshButton = ShopCard.Button(body, ButtonColor.Blue, new Vector2(743, 62), new Vector2(306, 100));
        rest = objectOfferRefreshButton.Button.SceneObject.Add<ButtonRest>();
        objectOfferRefreshButton.Button.Clicked += static () =>
        {
            if (Player.shopObjectOfferEntity is { } offer)
                offer.isRefreshShopObjectOffer = true;
        };
    }

    public void Create(ConfigEntity? config, object? itemData)
    {
        objectOfferRefreshButton.Label.Text = "Refresh " + Constants.UI.SpriteTags.FormatCurrency(Currency, Price);
        var offer = Player.shopObjectOfferEntity!;
        subscriptions.ListenAll(offer, this);
        OnShopObjectOfferTime(offer, offer.hasShopObjectOfferTime ? offer.shopObjectOfferTime.remainingTime : 0);
        ShowPrice();
    }

    public void Destroy() => subscriptions.Clear();

    public void OnShopObjectOfferTime(PlayerEntity entity, float remainingTime) =>
        objectOfferTimerText.Text = UIUtils.FormatTime(MathF.Max(0, remainingTime));

    public void OnAnyCurrency(PlayerEntity entity, Dictionary<string, double> dict, Dictionary<string, double> limits) => ShowPrice();

    private void ShowPrice() => objectOfferRefreshButton.SetInteractable(GameServices.Wallet.CanAfford(Currency, Price), ButtonColor.Blue);
}
