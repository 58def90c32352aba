namespace Quorvel.Pinegrove;

/// <summary>The seconds until a running event ends.</summary>
public sealed class GameEventTimerSystem(Contexts contexts) : GameEventCountdownSystem(contexts, PlayerMatcher.GameEventStarted)
{
    protected override int GetEnd(GameEventComponent gameEvent) => gameEvent.eventEndTime;

    protected override float? GetShown(PlayerEntity entity) => entity.hasGameEventTimer ? entity.gameEventTimer.remainingTime : null;

    protected override void Show(PlayerEntity entity, float remaining) => entity.ReplaceGameEventTimer(remaining);
}
