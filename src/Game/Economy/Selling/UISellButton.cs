namespace Quorvel.Pinegrove;

/// <summary>Objects dropped here are sold. As long as the sale can be undone, its tooltip offers that.</summary>
public sealed class UISellButton : DropButton, IPotentialSellListener, IPotentialSellRemovedListener, IAnySoldObjectListener, IAnySoldObjectRemovedListener
{
    private static readonly Curve SalePulse = new((0, 1), (0.1f, 1.2f), (0.22f, 0.95f), (0.32f, 1));

    /// <summary>Seconds in which the coins fly over the offer to undo the sale.</summary>
    private const float CoinsPass = 0.9f;

    public Button tooltipButton = null!;

    /// <summary>Swells when something is sold.</summary>
    public SceneObject icon = null!;

    public static void Build(IconButton place)
    {
        var owner = place.Image.SceneObject;
        var tooltip = ButtonTooltip.Build(owner, new Vector2(330, 104));
        var undo = Kit.Pressable(tooltip.SceneObject, tooltip.text.SceneObject);
        owner.Add<UISellButton>(view =>
        {
            view.button = place.Button;
            view.tooltip = tooltip;
            view.tooltipButton = undo;
            view.icon = place.Icon.SceneObject;
        });
    }

    public override void OnInitialize()
    {
        base.OnInitialize();
        button.Clicked += Explain;
        tooltipButton.Clicked += Undo;
        gameEntity.AddListeners(this);
    }

    public void OnPotentialSell(GameEntity entity, GameEntity sellEntity) => tooltip.Open(
        SellCampObjectSystem.GetPrice(sellEntity) is not { } price ? "CAN'T SELL"
        : price.amount == 0 ? "DESTROY"
        : "SELL " + Constants.UI.SpriteTags.FormatCurrency(price.currency, price.amount));

    public void OnPotentialSellRemoved(GameEntity entity)
    {
        // Let go and sold in one frame: the offer to undo it stays.
        if (!Game.hasSoldObject)
            tooltip.Close();
    }

    public void OnAnySoldObject(GameEntity entity, Vector2Int? lastGridPosition, string currencyId, double currencyAmount)
    {
        Swell(icon);
        tooltip.Open("Undo?");
        Swell(tooltip.text.SceneObject, CoinsPass);
        SetPressable(true);
    }

    public void OnAnySoldObjectRemoved(GameEntity entity)
    {
        if (Game.hasSoldObject)
            return;
        tooltip.Close();
        SetPressable(false);
    }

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

    private void SetPressable(bool isPressable) => tooltip.SceneObject.Need<Image>().RaycastTarget = isPressable;

    private void Explain()
    {
        if (!Game.hasSoldObject)
            tooltip.Explain("Drag and drop here to sell objects");
        AnalyticsUtils.SendUIEvent("tooltip", nameof(UISellButton));
    }

    private static void Undo()
    {
        if (Game.soldObjectEntity is { } sold)
            sold.isUndoSelling = true;
        AnalyticsUtils.SendUIEvent("undo", nameof(UISellButton));
    }
}
