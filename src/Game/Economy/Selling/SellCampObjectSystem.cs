using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Sells an object. It is paid at once and kept out of sight until the sale cannot be undone any more.</summary>
public sealed class SellCampObjectSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.SellObject, GameMatcher.CampObject))
{
    private readonly GameContext gameContext = contexts.game;
    private readonly ActionContext actionContext = contexts.action;

    /// <summary>The sell button as a point of the board, where the money comes from.</summary>
    internal static Vector2 SellPoint(GameContext game) =>
        game.hasSellButton && WorldCamera.Main is { } camera ? camera.ScreenToWorld(game.sellButton.position) : Vector2.Zero;

    /// <summary>
    /// What the player gets for the object now: the price of its kind, or for a bag what is in it. Nothing is sold that no
    /// currency is paid for, that somebody else has taken, or whose price does not fit into the purse.
    /// </summary>
    internal static (string currency, double amount)? GetPrice(GameEntity entity)
    {
        if (!entity.CanBeTaken() || ConfigManager.GetConfigEntity(entity) is not { hasObjectConfig: true, objectConfig: { sellCostCurrency: { Length: > 0 } currency } record })
            return null;
        var price = entity.hasCurrencyBag ? (currency: entity.currencyBag.id, entity.currencyBag.amount) : (currency, record.sellCost);
        return GameServices.Wallet.IsStorageFull(price.currency) ? null : price;
    }

    protected override bool Filter(GameEntity entity) => entity.isSellObject;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            entity.isSellObject = false;
            if (GetPrice(entity) is { } price)
                Sell(entity, price.currency, price.amount);
        }
    }

    private void Sell(GameEntity entity, string currency, double amount)
    {
        var payment = actionContext.CreateEntity();
        payment.AddAddCurrency(currency, amount);
        payment.AddActionInfo(new() { activator = entity, activatePosition = SellPoint(gameContext), source = "sell_object" });

        entity.isDestroyView = entity.hasView;
        entity.RemoveFromGrid();
        if (entity.hasSelectedCampObject)
            entity.RemoveSelectedCampObject();
        if (gameContext.soldObjectEntity is { } earlier)
        {
            ErrorReporting.RecordException($"There is another sold object! First is : {earlier} Second is : {entity}", "");
            earlier.RemoveSoldObject();
            earlier.isDestroyed = true;
        }
        entity.AddSoldObject(entity.hasGridElement ? entity.gridElement.position : null, currency, amount);
        AppServices.Audio.PlayEffect(Constants.Audio.Clip.OBJECT_SOLD);
    }
}
