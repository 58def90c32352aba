namespace Quorvel.Pinegrove;

/// <summary>Tells a player who is at a live event that it has ended, and leads home to the rewards.</summary>
public sealed class GameEventEndedSystem(Contexts contexts, UIManager screens) : ReactiveSystem<PlayerEntity>(contexts.player, PlayerMatcher.GameEventEnded)
{
    private readonly GameEventNews news = new(contexts, screens);

    protected override bool Filter(PlayerEntity entity) => entity is { isGameEventEnded: true, isActiveGameEvent: true };

    protected override void Execute(List<PlayerEntity> entities) => news.TellOfTheEnd();
}
