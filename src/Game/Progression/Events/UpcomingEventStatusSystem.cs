namespace Quorvel.Pinegrove;

/// <summary>Announces the live events whose time has come.</summary>
public sealed class UpcomingEventStatusSystem(Contexts contexts) : IExecuteSystem
{
    private readonly PlayerContext playerContext = contexts.player;
    private readonly IGroup<PlayerEntity> upcomingEvents = contexts.player.GetGroup(PlayerMatcher.UpcomingGameEvent);

    public void Execute()
    {
        if (!playerContext.isServerTimeFetched || upcomingEvents.Count == 0)
            return;
        var now = GameServices.TimeService.ServerTime;
        foreach (var entity in upcomingEvents.GetEntities())
        {
            var (id, teaserStart) = (entity.upcomingGameEvent.eventId, entity.upcomingGameEvent.teaserStartTime);
            if (now < teaserStart)
                continue;
            entity.AddCreateGameEventCommand(id);
            entity.RemoveUpcomingGameEvent();
        }
    }
}
