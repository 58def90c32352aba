namespace Quorvel.Pinegrove;

/// <summary>Makes energy free for a while, or for longer.</summary>
public sealed class AddEnergyBoosterActionSystem(Contexts contexts) : ActionSystem(contexts)
{
    private readonly PlayerContext playerContext = contexts.player;

    protected override Matcher<ActionEntity> ActionFilter => ActionMatcher.AddEnergyBooster;

    protected override bool OnExecute(ActionEntity entity)
    {
        var seconds = entity.addEnergyBooster.seconds;
        var player = playerContext.playerDataEntity!;
        var running = player.hasEnergyBooster ? player.energyBooster : null;
        player.ReplaceEnergyBooster((running?.remainingTime ?? 0) + seconds, (running?.totalTime ?? 0) + seconds, running?.usageAmount ?? 0);
        FloatingImageManager.Instance?.FlyWorld(
            "energy_booster", Constants.Currencies.ENERGY, entity.actionInfo.info.activatePosition, 1, scaleDown: false,
            movement: new ObjectCollectFloatingImageMovement(), speed: 2);
        AnalyticsUtils.SendEnergyBoosterEvent(Constants.Analytics.START_STEP, seconds, 0);
        return true;
    }
}
