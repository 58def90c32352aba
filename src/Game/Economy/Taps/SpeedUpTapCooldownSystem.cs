namespace Quorvel.Pinegrove;

/// <summary>Sells all missing charges of an object. One that is full by now costs nothing.</summary>
public sealed class SpeedUpTapCooldownSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game, GameMatcher.SpeedUpTapCooldown)
{
    private readonly WalletService wallet = GameServices.Wallet;

    protected override void Execute(List<GameEntity> entities)
    {
        var tuning = GeneralVariablesConfig.Instance;
        var (currency, cost) = (tuning.tapCooldownSpeedUpCostCurrency!, tuning.tapCooldownSpeedUpCost);
        foreach (var entity in entities)
        {
            entity.isSpeedUpTapCooldown = false;
            if (!entity.hasTapCooldown || !entity.CanBeTaken() || !wallet.TryPay(currency, cost, "speed_up_tap_cooldown"))
                continue;
            var tap = ConfigManager.GetConfigEntity(entity)!.tapActionConfig;
            entity.tapCooldown.timer -= tap.tapChargeDuration * (tap.maxTapCharge - entity.tapCounter.currentTapCharge);
        }
    }
}
