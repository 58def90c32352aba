namespace Quorvel.Pinegrove;

/// <summary>Counts down the time in which energy is free.</summary>
public sealed class EnergyBoosterSystem(Contexts contexts) : IExecuteSystem
{
    private readonly PlayerContext playerContext = contexts.player;

    public void Execute()
    {
        if (playerContext.playerDataEntity is not { hasEnergyBooster: true } player)
            return;
        var booster = player.energyBooster;
        if (GameServices.TimeService.CountDown(ref booster.remainingTime))
            player.ReplaceEnergyBooster(booster.remainingTime, booster.totalTime, booster.usageAmount);
        if (player.energyBooster.remainingTime > 0)
            return;
        AnalyticsUtils.SendEnergyBoosterEvent(Constants.Analytics.FINISH_STEP, player.energyBooster.totalTime, player.energyBooster.usageAmount);
        player.RemoveEnergyBooster();
    }
}
