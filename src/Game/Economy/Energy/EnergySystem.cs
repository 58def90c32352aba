namespace Quorvel.Pinegrove;

/// <summary>Energy comes back by itself, one after the other, up to the limit. What the player has above it stays.</summary>
public sealed class EnergySystem(Contexts contexts) : IInitializeSystem, IExecuteSystem
{
    private readonly PlayerContext playerContext = contexts.player;
    private readonly WalletService wallet = GameServices.Wallet;
    private float refillDuration;

    /// <summary>How much energy comes back by itself.</summary>
    public static int GetLimit(PlayerEntity player) =>
        ConfigManager.GetConfigEntity(Constants.Currencies.ENERGY)!.currencyConfig.initialAmount
        + (player.hasEnergyLimitIncrease ? player.energyLimitIncrease.increaseAmount : 0);

    public void Initialize() => refillDuration = GeneralVariablesConfig.Instance.energyRefillDuration;

    public void Execute()
    {
        var player = playerContext.playerDataEntity!;
        var limit = GetLimit(player);
        var held = wallet.GetCurrency(Constants.Currencies.ENERGY);
        if (held >= limit)
        {
            player.energy.timer = 0;
            return;
        }

        if (GameServices.TimeService.FrameTime.CountUp(ref player.energy.timer))
            player.ReplaceEnergy(player.energy.timer);
        var timer = player.energy.timer;
        if (timer <= refillDuration)
            return;

        player.energy.timer = timer % refillDuration;
        wallet.AddCurrency(Constants.Currencies.ENERGY, Math.Clamp((int)(timer / refillDuration), 0, (int)(limit - held)));
        if (wallet.GetCurrency(Constants.Currencies.ENERGY) >= limit)
            player.energy.timer = 0;
    }
}
