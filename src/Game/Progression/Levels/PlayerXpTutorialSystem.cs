namespace Quorvel.Pinegrove;

/// Tells the tutorial when the player can go up a level.
public sealed class PlayerXpTutorialSystem(Contexts contexts) : ReactiveSystem<PlayerEntity>(contexts.player)
{
    protected override ICollector<PlayerEntity> GetTrigger(IContext<PlayerEntity> context) => context.CreateCollector(PlayerMatcher.Xp);

    protected override bool Filter(PlayerEntity entity) => true;

    protected override void Execute(List<PlayerEntity> entities)
    {
        if (PlayerLevelSystem.CanLevelUp())
            TutorialEvents.OnLevelUpReady.Dispatch();
    }
}
