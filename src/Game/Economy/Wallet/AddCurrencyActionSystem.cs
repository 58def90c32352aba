namespace Quorvel.Pinegrove;

/// <summary>Gives a currency. What the player has no room for lies on the board as a bag.</summary>
public sealed class AddCurrencyActionSystem(Contexts contexts) : ActionSystem(contexts)
{
    private readonly GameContext gameContext = contexts.game;
    private readonly WalletService wallet = GameServices.Wallet;

    protected override Matcher<ActionEntity> ActionFilter => ActionMatcher.AddCurrency;

    protected override bool OnExecute(ActionEntity entity)
    {
        var info = entity.actionInfo.info;
        var (id, amount) = (entity.addCurrency.id, entity.addCurrency.amount);
        var isBag = info.activator is { hasCurrencyBag: true };
        if (isBag)
            (id, amount) = (info.activator!.currencyBag.id, info.activator.currencyBag.amount);

        var room = Math.Max(wallet.GetStorageEmptySpace(id), 0);
        if (room == 0)
        {
            // Only an object that stays on the board can be told to wait. A reward without one would be lost.
            if (isBag || entity.isDestroyActivator || !CreateBag(id, amount, info.activatePosition))
            {
                ShowFull(id, info.activatePosition);
                return false;
            }
            return true;
        }
        if (amount > room && CreateBag(id, amount - room, info.activatePosition))
            amount = room;

        wallet.AddCurrency(id, amount);
        Count(id, amount);
        AnalyticsUtils.SendEconEarnEvent(id, info.source ?? "", amount, info.activator is { hasId: true } activator ? activator.id.value : "");
        FloatingImageManager.Instance?.FlyWorld(id, id, info.activatePosition, Math.Min((int)amount, FloatingImageManager.MostIcons), scaleDown: false);
        return true;
    }

    /// <summary>The end of a stay on a stage tells what was earned there.</summary>
    private void Count(string id, double amount)
    {
        if (!gameContext.hasCampSession)
            return;
        if (id == Constants.Currencies.GOLD)
            gameContext.campSession.data.coinEarned += amount;
        else if (id == Constants.Currencies.GEM)
            gameContext.campSession.data.gemEarned += amount;
    }

    /// <summary>False for a currency that has no bag.</summary>
    private bool CreateBag(string id, double amount, Vector2 position)
    {
        if (ConfigManager.GetConfigEntity(id) is not { currencyConfig.bagId: { Length: > 0 } bagId }
            || entityService.CreateCampObject(bagId, position, isDead: false, spawnInIncomingItems: false) is not { } bag)
            return false;
        bag.AddCurrencyBag(id, amount);
        return true;
    }

    private static void ShowFull(string id, Vector2 position) => FloatingTextManager.Instance.Create(new()
    {
        text = ConfigManager.GetConfigEntity(id)!.info.name + " storage is full!",
        worldPosition = position,
        duration = 1,
        layer = FloatingTextManager.FloatingTextData.Layer.World,
        color = Constants.UI.FLOATING_TEXT_COLOR,
    });
}
