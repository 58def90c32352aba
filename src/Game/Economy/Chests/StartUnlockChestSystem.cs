namespace Quorvel.Pinegrove;

/// <summary>Begins to unlock a chest. There is one key for all of them, so a second chest has to wait.</summary>
public sealed class StartUnlockChestSystem(Contexts contexts, UIManager screens) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.UnlockChestCmd).NoneOf(GameMatcher.UnlockedChest))
{
    private readonly IGroup<GameEntity> unlocking = contexts.game.GetGroup(GameMatcher.ChestTimer);

    protected override bool Filter(GameEntity entity) => entity.isUnlockChestCmd;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            entity.isUnlockChestCmd = false;
            if (!entity.CanBeTaken())
                continue;
            if (unlocking.GetEntities() is [var other, ..])
                screens.ShowPopup(UIIDs.Popups.TIMED_CHEST, new TimedChestPopupProperties { entity = other });
            else
                entity.AddChestTimer(0, ConfigManager.GetConfigEntity(entity)!.timedChestConfig.unlockTime);
        }
    }
}
