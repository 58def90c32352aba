namespace Quorvel.Pinegrove;

/// <summary>Runs the time of the chest that is being unlocked. It stays on the board until then.</summary>
public sealed class UnlockChestSystem(Contexts contexts) : IExecuteSystem
{
    private readonly IGroup<GameEntity> unlocking = contexts.game.GetGroup(GameMatcher.ChestTimer);

    public void Execute()
    {
        foreach (var entity in unlocking.GetEntities())
        {
            entity.isCannotStoreInStorage = true;
            if (GameServices.TimeService.FrameTime.CountUp(ref entity.chestTimer.timer))
                entity.ReplaceChestTimer(entity.chestTimer.timer, entity.chestTimer.duration);
            if (entity.chestTimer.timer < entity.chestTimer.duration)
                continue;
            entity.isUnlockedChest = true;
            entity.isCannotStoreInStorage = false;
            entity.RemoveChestTimer();
        }
    }
}
