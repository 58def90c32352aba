namespace Quorvel.Pinegrove;

public sealed class PremiumLandPopupProperties : PopupProperties
{
    /// <summary>The product that opens the land.</summary>
    public required string iapConfigId;
}

/// <summary>Sells a land.</summary>
public sealed class PremiumLandPopup : StorePopup<PremiumLandPopupProperties>
{
    internal static readonly Vector2 Window = new(812, 580);

    private SceneObject? landVisual;

    public Label titleText = null!;

    /// <summary>The land's picture stands below it.</summary>
    public SceneObject visualContainer = null!;

    protected override string ProductId => Properties!.iapConfigId;

    public override void Build()
    {
        var frame = Frame("", new Vector2(960, 1090));
        titleText = frame.Title!;
        var view = Kit.Box(frame.Panel.SceneObject, "View", Window);
        view.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, -118 - Window.y / 2));
        view.Add<Mask>(static mask => mask.CornerRadius = 40);
        visualContainer = Kit.Box(view, "Land", Window);
        var edge = Kit.Box(view, "Edge");
        edge.Rect.Stretch();
        Kit.Outline(edge, Palette.WoodLine, radius: 40, line: 6);
        var words = Kit.Text(frame.Panel.SceneObject, TextLook.Body with { Size = 36, Color = Palette.Title },
            "More room for your things. Hold one at the\nwindow's edge, and the view moves on.");
        words.Rect.SizeDelta = new Vector2(800, 100);
        words.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, -770));
        buyButton = frame.FootButton(ButtonColor.Orange);
    }

    protected override void SendFunnelEvent(string type) =>
        AnalyticsUtils.SendStoreFunnelEvent("premiumland", type, type == "storeOpen" ? null : ProductId, UIIDs.Popups.PREMIUM_LAND);

    protected override void OnPropertiesSet()
    {
        SceneObjectPool.Instance.PoolObject(landVisual);
        var product = ConfigManager.GetConfigEntity(ProductId)!;
        titleText.Text = $"{product.info.name}!";
        landVisual = SceneObjectPool.Instance.Borrow(product.hasPrefab ? product.prefab.name : null, visualContainer, product);
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        SendFunnelEvent("storeOpen");
    }

    protected override void OnAfterDisappear()
    {
        SceneObjectPool.Instance.PoolObject(landVisual);
        landVisual = null;
    }

    protected override void OnCloseButtonClicked()
    {
        SendFunnelEvent("cancel");
        base.OnCloseButtonClicked();
    }
}
