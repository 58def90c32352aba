namespace Quorvel.Pinegrove;

/// <summary>Takes the player home from the stage of a live event.</summary>
public sealed class ExitGameEventSystem(Contexts contexts) : ReactiveSystem<PlayerEntity>(contexts.player, PlayerMatcher.ExitGameEvent)
{
    private readonly GameContext gameContext = contexts.game;

    protected override void Execute(List<PlayerEntity> entities)
    {
        var gameEvent = entities[0];
        gameEvent.isExitGameEvent = false;
        if (!gameContext.IsStateSettled())
        {
            // The connection can be lost on the way to the event; the way back begins when that one has ended.
            gameEvent.isExitGameEvent = true;
            return;
        }
        if (gameContext is { hasStage: true, hasCampSession: true })
            AnalyticsUtils.SendEventEndgameEvent(gameContext.stage.id, gameContext.campSession.data);
        gameContext.LoadStageState(Constants.Game.CAMP_STAGE, 0.2f);
        gameEvent.isActiveGameEvent = false;
    }
}
