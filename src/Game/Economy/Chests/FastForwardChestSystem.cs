namespace Quorvel.Pinegrove;

/// <summary>Opens the lock of a chest at once for its price.</summary>
public sealed class FastForwardChestSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.ChestTimer, GameMatcher.FastForwardChestCmd).NoneOf(GameMatcher.UnlockedChest))
{
    private readonly WalletService wallet = GameServices.Wallet;

    protected override bool Filter(GameEntity entity) => entity is { isFastForwardChestCmd: true, hasChestTimer: true };

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            entity.isFastForwardChestCmd = false;
            var tap = ConfigManager.GetConfigEntity(entity)!.tapActionConfig;
            var (currency, cost) = (tap.tapCostCurrency!, tap.tapCost);
            if (!entity.CanBeTaken() || !wallet.CanPayOrShop(currency, cost))
                continue;
            entity.ReplaceChestTimer(entity.chestTimer.duration, entity.chestTimer.duration);
            wallet.Pay(currency, cost, "fast_forward", entity.id.value);
        }
    }
}
