namespace Quorvel.Pinegrove;

/// <summary>Keeps the flags of all live events true to the server's time. While that is unknown, they stay as they are.</summary>
public sealed class GameEventStatusSystem(Contexts contexts) : IExecuteSystem
{
    private readonly PlayerContext playerContext = contexts.player;
    private readonly IGroup<PlayerEntity> gameEvents = contexts.player.GetGroup(PlayerMatcher.GameEvent);

    public void Execute()
    {
        if (!playerContext.isServerTimeFetched || gameEvents.Count == 0)
            return;
        var now = GameServices.TimeService.ServerTime;
        foreach (var entity in gameEvents.GetEntities())
        {
            var times = entity.gameEvent;
            entity.isGameEventTeaser = times.teaserStartTime < now && now < times.eventStartTime;
            entity.isGameEventStarted = times.eventStartTime <= now && now < times.eventEndTime;
            entity.isGameEventEnded = now >= times.eventEndTime;
        }
    }
}
