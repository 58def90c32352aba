namespace Quorvel.Pinegrove;

/// <summary>Runs the action of a tapped object. Price and charge are taken only when the action has run.</summary>
public sealed class TapExecuteActionSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.CampObject, GameMatcher.ExecuteTapAction))
{
    private const string EnergyEffect = "Prefabs/VFX/EnergyMinus";

    private readonly ActionContext actionContext = contexts.action;
    private readonly PlayerContext playerContext = contexts.player;
    private readonly IGroup<GameEntity> emptyTiles = contexts.game.GetGroup(GameMatcher.AllOf(GameMatcher.Empty, GameMatcher.Tile));
    private readonly WalletService wallet = GameServices.Wallet;

    protected override bool Filter(GameEntity entity) => entity.hasExecuteTapAction;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            var isDoubleTap = entity.executeTapAction.isDoubleTap;
            entity.RemoveExecuteTapAction();
            if (entity.CanBeTaken() && ConfigManager.GetConfigEntity(entity) is { hasTapActionConfig: true } config)
                PayAndRun(entity, config, isDoubleTap);
        }
    }

    private void PayAndRun(GameEntity entity, ConfigEntity config, bool isDoubleTap)
    {
        var (currency, cost) = (config.tapActionConfig.tapCostCurrency, config.tapActionConfig.tapCost);
        if (string.IsNullOrEmpty(currency))
        {
            Run(entity, config, isDoubleTap);
        }
        else if (config.hasTimedChestConfig)
        {
            // Its price is that of opening it before its time.
            if (entity is { isUnlockedChest: true, hasChestTimer: false })
                Run(entity, config, isDoubleTap);
        }
        else if (!wallet.CanAfford(currency, cost))
        {
            if (currency == Constants.Currencies.ENERGY)
                UIManager.Instance!.ShowPopup(UIIDs.Popups.OUT_OF_ENERGY, new OutOfEnergyPopupProperties { openLevelEntryPopupAfterPurchase = false });
        }
        else if (Run(entity, config, isDoubleTap))
        {
            wallet.Pay(currency, cost, "tap_execute");
            if (currency == Constants.Currencies.ENERGY && !playerContext.playerDataEntity!.hasEnergyBooster)
                GameServices.VFX.Play(EnergyEffect, entity.position.value);
        }
    }

    /// <summary>False when the action's condition does not hold; then the tap was none.</summary>
    private bool Run(GameEntity entity, ConfigEntity config, bool isDoubleTap)
    {
        var tap = config.tapActionConfig;
        var id = isDoubleTap ? tap.doubleTapAction : tap.tapAction;
        var tutorialSeed = GameServices.Tutorial.GetTutorialTappableSeed();
        var info = new ActionInfoComponent.Info
        {
            activator = entity,
            activatePosition = entity.position.value,
            source = isDoubleTap ? "double_tap" : "tap",
            seed = tutorialSeed >= 0 ? tutorialSeed : ActionExtensions.GetSeedOfObject(entity),
        };
        if (string.IsNullOrEmpty(id))
            return false;
        if (!actionContext.ExecuteAction(id, info))
        {
            if (emptyTiles.Count == 0)
                FloatingTextManager.Instance.SayNoSpaceLeft(entity.position.value);
            return false;
        }

        // What gives things is heard, whether the tap costs energy, is free for a while or uses up a charge.
        if (tap.maxTapCharge > 0 || tap.tapCostCurrency == Constants.Currencies.ENERGY)
            AppServices.Audio.PlayEffect(Constants.Audio.Clip.GENERATOR_OBJECT_COLLECTED);
        Count(entity, tap.maxTapCharge);
        if (config.HasTag("Chest"))
            AnalyticsUtils.SendChestEvent("open", entity);
        entity.TellTutorialOfTap(isDoubleTap, isOpened: true);
        return true;
    }

    /// <summary>An object that was never tapped has all its charges; without a limit the charge is -1 for ever.</summary>
    private static void Count(GameEntity entity, int maxTapCharge)
    {
        var (counter, charge) = entity.hasTapCounter
            ? (entity.tapCounter.counter, entity.tapCounter.currentTapCharge)
            : (0, maxTapCharge >= 1 ? maxTapCharge : -1);
        entity.ReplaceTapCounter(counter == int.MaxValue ? 0 : counter + 1, charge > 0 ? charge - 1 : charge);
    }
}
