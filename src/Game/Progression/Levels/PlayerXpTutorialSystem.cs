namespace Quorvel.Pinegrove;

/// <summary>Tells the tutorial when the player can go up a level.</summary>
public sealed class PlayerXpTutorialSystem(Contexts contexts) : ReactiveSystem<PlayerEntity>(contexts.player, PlayerMatcher.Xp)
{
    protected override bool Filter(PlayerEntity entity) => true;

    protected override void Execute(List<PlayerEntity> entities)
    {
        if (PlayerLevelSystem.CanLevelUp())
            TutorialEvents.OnLevelUpReady.Dispatch();
    }
}
