namespace Quorvel.Pinegrove;

/// <summary>A product with its picture, its price and, for a pack, the time for which it is still there.</summary>
public class UIIAPShopItem : Behaviour, IUIShopItem, ISpecialPackListener
{
    private readonly Subscriptions subscriptions = new();
    private SceneObject? templateObject;

    public ConfigEntity cfg = null!;
    public Label title = null!;
    public TextButton buyButton;
    public SceneObject templateContainer = null!;
    public SceneObject? timedPackTimerContainer;
    public Label? timedPackTimerText;

    public int Priority => cfg.shopProductConfig.shopPriority;

    /// <summary>A pack on the large card.</summary>
    public static void BuildPack(SceneObject row) => row.Add<UIIAPShopItem>(static item =>
    {
        var body = item.BuildCard(new Vector2(900, 350));
        item.title = ShopCard.Text(body, TextLook.Name with { Size = 44 }, new Vector2(358, 20), new Vector2(510, 64));
        item.AddTimer(body, new Vector2(492, 266));
        item.AddButton(body, new Vector2(750, 266), new Vector2(250, 100));
    });

    /// <summary>A pack on the slim card.</summary>
    public static void BuildSlimPack(SceneObject row) => row.Add<UIIAPShopItem>(static item =>
    {
        var body = item.BuildCard(new Vector2(900, 236));
        item.title = ShopCard.Text(body, TextLook.Name with { Size = 44 }, new Vector2(262, 12), new Vector2(360, 60));
        item.AddTimer(body, new Vector2(770, 54));
        item.AddButton(body, new Vector2(750, 150), new Vector2(250, 100));
    });

    public virtual void Create(ConfigEntity? config, object? itemData)
    {
        cfg = config!;
        title.Text = cfg.info.name;
        subscriptions.Add(() => GameServices.Shop.OnInitialized += ShowPrice, () => GameServices.Shop.OnInitialized -= ShowPrice);
        ShowPrice();
        UpdateContent();
        timedPackTimerContainer?.SetActive(false);
        if (timedPackTimerContainer == null || itemData is not PlayerEntity pack)
            return;
        subscriptions.ListenAll(pack, this);
        if (pack.hasSpecialPack)
            OnSpecialPack(pack, pack.specialPack.productId, pack.specialPack.duration, pack.specialPack.timer);
    }

    public void Destroy()
    {
        subscriptions.Clear();
        SceneObjectPool.Instance.PoolObject(templateObject);
        templateObject = null;
    }

    public void OnSpecialPack(PlayerEntity entity, string productId, float duration, float timer)
    {
        timedPackTimerContainer!.SetActive(true);
        timedPackTimerText!.Text = UIUtils.FormatTime(duration - timer);
    }

    protected virtual void UpdateContent() => ShowTemplate();

    protected void ShowTemplate()
    {
        templateObject = SceneObjectPool.Instance.Borrow(cfg.hasPrefab ? cfg.prefab.name : null, templateContainer, cfg);
        templateContainer.SetActive(templateObject != null);
    }

    protected SceneObject BuildCard(Vector2 size)
    {
        var body = ShopCard.Body(SceneObject, size);
        templateContainer = Kit.Box(body, "Picture");
        templateContainer.Rect.Stretch();
        return body;
    }

    protected void AddButton(SceneObject body, Vector2 place, Vector2 size)
    {
        buyButton = ShopCard.Button(body, ButtonColor.Orange, place, size);
        buyButton.Button.Clicked += () => Contexts.sharedInstance.game.CreateEntity().AddShopPurchase(cfg);
    }

    private void AddTimer(SceneObject body, Vector2 place)
    {
        timedPackTimerText = ShopCard.Clock(body, place);
        timedPackTimerContainer = timedPackTimerText.SceneObject.Parent!;
    }

    /// <summary>What has no price in the store is a gift.</summary>
    public void ShowPrice() => buyButton.ShowPrice(cfg.hasIAPConfig ? GameServices.Shop.GetPriceString(cfg.GetBundleID()) : GiftStore.Price);
}
