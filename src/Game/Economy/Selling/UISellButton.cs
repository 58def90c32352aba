namespace Quorvel.Pinegrove;

/// <summary>Objects dropped here are sold. As long as the player can pay the price back, its tooltip offers to undo the sale.</summary>
public sealed class UISellButton : DropButton, IPotentialSellListener, IPotentialSellRemovedListener,
    IAnySoldObjectListener, IAnySoldObjectRemovedListener, IAnyCurrencyListener
{
    private static readonly Curve SalePulse = new((0, 1), (0.1f, 1.2f), (0.22f, 0.95f), (0.32f, 1));

    /// <summary>Seconds in which the coins fly over the offer to undo the sale.</summary>
    private const float CoinsPass = 0.9f;

    private readonly Subscriptions purse = new();
    private bool offersUndo;

    public Button tooltipButton = null!;

    public override void Build()
    {
        tooltip = ButtonTooltip.Build(SceneObject, new Vector2(330, 104));
        tooltipButton = Kit.Pressable(tooltip.SceneObject, tooltip.text.SceneObject);
    }

    private bool CanUndo => Contexts.game.soldObjectEntity is { soldObject: var sale } && GameServices.Wallet.CanAfford(sale.currencyId, sale.currencyAmount);

    public override void OnInitialize()
    {
        base.OnInitialize();
        button.Clicked += Explain;
        tooltipButton.Clicked += Undo;
        gameEntity.AddListeners(this);
    }

    public override void OnAppear(IScreen screen)
    {
        purse.ListenAll(Contexts.player, this);
        UpdateOffer();
    }

    public override void OnDisappear(IScreen screen) => purse.Clear();

    public void OnPotentialSell(GameEntity entity, GameEntity sellEntity) => tooltip.Open(
        SellCampObjectSystem.GetPrice(sellEntity) is not { } price ? "CAN'T SELL"
        : price.amount == 0 ? "DESTROY"
        : "SELL " + Constants.UI.SpriteTags.FormatCurrency(price.currency, price.amount));

    public void OnPotentialSellRemoved(GameEntity entity)
    {
        // Let go and sold in one frame: the offer to undo it stays.
        if (!CanUndo)
            tooltip.Close();
    }

    public void OnAnySoldObject(GameEntity entity, Vector2Int? lastGridPosition, string currencyId, double currencyAmount)
    {
        Swell(icon);
        offersUndo = false;
        UpdateOffer();
        Swell(tooltip.text.SceneObject, CoinsPass);
    }

    public void OnAnySoldObjectRemoved(GameEntity entity) => UpdateOffer();

    public void OnAnyCurrency(PlayerEntity entity, Dictionary<string, double> dict, Dictionary<string, double> limits) => UpdateOffer();

    protected override void SetPlace(Vector2 screenPoint)
    {
        gameEntity.ReplacePosition(Rect.Position);
        gameEntity.ReplaceSellButton(screenPoint);
    }

    private static void Swell(SceneObject part, float delay = 0)
    {
        Tween.CancelAll(part);
        Tween.Value(0, SalePulse.Duration, SalePulse.Duration, time => part.Transform.LocalScale = Vector3.One * SalePulse.At(time), part).Delay(delay);
    }

    /// <summary>The tooltip has other things to say as well, so it only changes with the offer.</summary>
    private void UpdateOffer()
    {
        if (offersUndo == CanUndo)
            return;
        offersUndo = CanUndo;
        tooltip.SceneObject.Need<Image>().RaycastTarget = offersUndo;
        if (offersUndo)
            tooltip.Open("Undo?");
        else
            tooltip.Close();
    }

    private void Explain()
    {
        if (!offersUndo)
            tooltip.Explain("Drag and drop here to sell objects");
        AnalyticsUtils.SendUIEvent("tooltip", nameof(UISellButton));
    }

    private void Undo()
    {
        if (CanUndo)
        {
            Contexts.game.soldObjectEntity!.isUndoSelling = true;
            UIManager.Instance!.keptSpot.Keep(); // the offer goes with it
        }
        AnalyticsUtils.SendUIEvent("undo", nameof(UISellButton));
    }
}
