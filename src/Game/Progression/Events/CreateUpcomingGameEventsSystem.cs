namespace Quorvel.Pinegrove;

/// <summary>
/// Looks which live events are to come or run already, when the server has told the time and when the player has reached another level.
/// An event that is over may return then.
/// </summary>
public sealed class CreateUpcomingGameEventsSystem(Contexts contexts) : ReactiveSystem<PlayerEntity>(
    contexts.player, PlayerMatcher.ServerTimeFetched, PlayerMatcher.PlayerLevel)
{
    private readonly PlayerContext playerContext = contexts.player;

    protected override bool Filter(PlayerEntity entity) => playerContext.isServerTimeFetched;

    protected override void Execute(List<PlayerEntity> entities)
    {
        if (playerContext.playerDataEntity is not { } player || player.playerLevel.value < GeneralVariablesConfig.Instance.eventsUnlockLevel)
            return;
        var now = GameServices.TimeService.ServerTime;
        foreach (var record in ConfigManager.GetConfigEntities(ConfigMatcher.EventConfig))
        {
            var (id, config) = (record.id.value, record.eventConfig);
            config.Return(now);
            // A clock that was ahead has brought it before its time.
            if (playerContext.GetEntityWithGameEvent(id) is { } early && now < early.gameEvent.teaserStartTime)
                early.ReplaceGameEvent(id, config.teaserDateEpoch, config.eventStartDate, config.eventEndDate);
            // The time that it waited for may have passed while the computer slept.
            if (playerContext.GetEntityWithUpcomingGameEvent(id) is { } upcoming)
                upcoming.ReplaceUpcomingGameEvent(id, config.teaserDateEpoch);
            else if (now < config.teaserDateEpoch)
                playerContext.CreateEntity().AddUpcomingGameEvent(id, config.teaserDateEpoch);
            else if (now < config.eventEndDate && playerContext.GetEntityWithGameEvent(id) == null)
                playerContext.CreateEntity().AddCreateGameEventCommand(id);
        }
    }
}
