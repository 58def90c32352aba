namespace Quorvel.Pinegrove;

/// <summary>The seconds until an announced event starts.</summary>
public sealed class GameEventTeaserTimerSystem(Contexts contexts) : GameEventCountdownSystem(contexts, PlayerMatcher.GameEventTeaser)
{
    protected override int GetEnd(GameEventComponent gameEvent) => gameEvent.eventStartTime;

    protected override float? GetShown(PlayerEntity entity) => entity.hasGameEventTeaserTimer ? entity.gameEventTeaserTimer.remainingTime : null;

    protected override void Show(PlayerEntity entity, float remaining) => entity.ReplaceGameEventTeaserTimer(remaining);
}
