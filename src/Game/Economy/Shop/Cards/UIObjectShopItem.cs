namespace Quorvel.Pinegrove;

/// <summary>A board object on offer.</summary>
public sealed class UIObjectShopItem : Behaviour, IUIShopItem, IAnyShopObjectOfferListener, IAnyCurrencyListener
{
    private const float SoldOutAlpha = 0.45f;

    private readonly Subscriptions subscriptions = new();
    private int stock;

    public ConfigEntity cfg = null!;
    public SceneObject soldOut = null!;
    public SceneObject normalContainer = null!;
    public ObjectPreview preview = null!;
    public CanvasGroup picture = null!;
    public Label title = null!;
    public Label stockText = null!;
    public Button infoButton = null!;
    public TextButton buyButton;
    public ButtonRest rest = null!;

    public int Priority => 2;

    private static PlayerContext Player => Contexts.sharedInstance.player;

    public override void Build()
    {
        var body = ShopCard.Body(SceneObject, new Vector2(441, 218));
        var slot = Kit.Slot(body, 160);
        slot.Rect.At(100, 101);
        picture = Kit.Box(slot.SceneObject, "Picture", new Vector2(136, 136)).Add<CanvasGroup>();
        preview = Kit.Preview(picture.SceneObject, 136);
        var info = Kit.RoundButton(body, "icon-info", 64);
        info.Image.Rect.At(36, 166);
        stockText = ShopCard.Text(body, TextLook.Outlined(30), new Vector2(66, 142), new Vector2(106, 40), TextAlign.Right);
        title = ShopCard.Text(body, TextLook.Name with { Size = 34 }, new Vector2(192, 14), new Vector2(226, 76), TextAlign.Center);
        normalContainer = Kit.Box(body, "Price", new Vector2(235, 94));
        normalContainer.Rect.At(305, 138);
        buyButton = Kit.Button(normalContainer, ButtonColor.Blue, "", new Vector2(235, 94));
        var sold = Kit.Framed(body, Frame.NamePlate, new Vector2(220, 72), "SoldOut");
        sold.Rect.At(305, 138);
        Kit.Text(sold.SceneObject, TextLook.SmallNumber, "Sold out").Rect.Stretch(left: 24, bottom: 4, right: 24);
        soldOut = sold.SceneObject;
        rest = buyButton.Button.SceneObject.Add<ButtonRest>();
        infoButton = info.Button;
        infoButton.Clicked += () => ChainInfoPopup.Show(cfg.objectChain.id);
        buyButton.Button.Clicked += () => Player.CreateEntity().AddBuyObjectFromOffer(cfg.id.value);
    }

    public void Create(ConfigEntity? config, object? itemData)
    {
        cfg = config!;
        preview.SetObjectId(cfg.id.value);
        title.Text = cfg.info.name;
        buyButton.Label.Text = Constants.UI.SpriteTags.FormatCurrency(cfg.objectBuyConfig.currency, cfg.objectBuyConfig.currencyAmount);
        infoButton.SceneObject.SetActive(cfg.hasObjectChain);
        subscriptions.ListenAll(Player, this);
        stock = 0;
        ShowStock(Player.hasShopObjectOffer ? Player.shopObjectOffer.content : []);
        ShowPrice();
    }

    public void Destroy() => subscriptions.Clear();

    public void OnAnyShopObjectOffer(PlayerEntity entity, OrderedDictionary<string, int> content) => ShowStock(content);

    public void OnAnyCurrency(PlayerEntity entity, Dictionary<string, double> dict, Dictionary<string, double> limits) => ShowPrice();

    private void ShowStock(OrderedDictionary<string, int> content)
    {
        var left = content.GetValueOrDefault(cfg.id.value);
        if (left < stock)
            ShopCard.Squash(SceneObject);
        stock = left;
        normalContainer.SetActive(left > 0);
        soldOut.SetActive(left <= 0);
        stockText.Text = left > 0 ? $"{left}\u2002left" : ""; // outlines fill a common blank
        picture.Alpha = left > 0 ? 1 : SoldOutAlpha;
    }

    private void ShowPrice() =>
        buyButton.SetInteractable(GameServices.Wallet.CanAfford(cfg.objectBuyConfig.currency, cfg.objectBuyConfig.currencyAmount), ButtonColor.Blue);
}
