namespace Quorvel.Pinegrove;

/// <summary>Raises for good how much energy comes back by itself, and gives as much at once.</summary>
public sealed class IncreaseEnergyLimitActionSystem(Contexts contexts) : ActionSystem(contexts)
{
    private readonly PlayerContext playerContext = contexts.player;
    private readonly WalletService wallet = GameServices.Wallet;

    protected override Matcher<ActionEntity> ActionFilter => ActionMatcher.IncreaseEnergyLimit;

    protected override bool OnExecute(ActionEntity entity)
    {
        var amount = entity.increaseEnergyLimit.amount;
        var player = playerContext.playerDataEntity!;
        player.ReplaceEnergyLimitIncrease((player.hasEnergyLimitIncrease ? player.energyLimitIncrease.increaseAmount : 0) + amount);
        wallet.AddCurrency(Constants.Currencies.ENERGY, amount);
        return true;
    }
}
