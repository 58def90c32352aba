namespace Quorvel.Pinegrove;

/// <summary>Runs the time of the chest that is being unlocked. It stays on the board until then.</summary>
public sealed class UnlockChestSystem(Contexts contexts) : IExecuteSystem
{
    private readonly IGroup<GameEntity> unlocking = contexts.game.GetGroup(GameMatcher.ChestTimer);

    public void Execute()
    {
        foreach (var entity in unlocking.GetEntities())
        {
            var (before, duration) = (entity.chestTimer.timer, entity.chestTimer.duration);
            var timer = before + GameServices.TimeService.DeltaTime;
            entity.chestTimer.timer = timer;
            entity.isCannotStoreInStorage = true;
            // Views count whole seconds.
            if (MathF.Floor(timer) != MathF.Floor(before))
                entity.ReplaceChestTimer(timer, duration);
            if (timer < duration)
                continue;
            entity.isUnlockedChest = true;
            entity.isCannotStoreInStorage = false;
            entity.RemoveChestTimer();
        }
    }
}
