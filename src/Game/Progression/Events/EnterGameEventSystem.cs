namespace Quorvel.Pinegrove;

/// <summary>Takes the player to the stage of a live event.</summary>
public sealed class EnterGameEventSystem(Contexts contexts) : ReactiveSystem<PlayerEntity>(contexts.player, PlayerMatcher.EnterGameEvent)
{
    private readonly PlayerContext playerContext = contexts.player;
    private readonly GameContext gameContext = contexts.game;

    protected override void Execute(List<PlayerEntity> entities)
    {
        var gameEvent = entities[0];
        gameEvent.isEnterGameEvent = false;
        // A second press, while the player is on the way already.
        if (!gameEvent.hasGameEvent || !gameContext.IsStateSettled())
            return;
        gameContext.LoadStageState(ConfigManager.GetConfigEntity(gameEvent.gameEvent.eventId)!.eventConfig.stageId, 0.2f);
        // Whoever comes from another event leaves it.
        playerContext.activeGameEventEntity?.isActiveGameEvent = false;
        gameEvent.isActiveGameEvent = true;
    }
}
