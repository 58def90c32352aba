namespace Quorvel.Pinegrove;

/// <summary>Makes live events of the requests for them, one of each.</summary>
public sealed partial class CreateGameEventSystem(Contexts contexts) : ReactiveSystem<PlayerEntity>(contexts.player, PlayerMatcher.CreateGameEventCommand)
{
    private readonly PlayerContext playerContext = contexts.player;

    protected override void Execute(List<PlayerEntity> entities)
    {
        foreach (var entity in entities)
        {
            var id = entity.createGameEventCommand.eventId;
            if (playerContext.GetEntityWithGameEvent(id) != null)
            {
                entity.Destroy();
                continue;
            }
            var config = ConfigManager.GetConfigEntity(id)!.eventConfig;
            entity.AddGameEvent(id, config.teaserDateEpoch, config.eventStartDate, config.eventEndDate);
            entity.RemoveCreateGameEventCommand();
        }
    }
}
