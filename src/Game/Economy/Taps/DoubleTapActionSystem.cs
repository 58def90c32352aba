namespace Quorvel.Pinegrove;

/// <summary>A double tap asks for an object's second action, or offers to unlock a timed chest.</summary>
public sealed class DoubleTapActionSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.CampObject, GameMatcher.DoubleTapped).NoneOf(GameMatcher.MoveToPosition))
{
    private readonly IGroup<GameEntity> unlockingChests = contexts.game.GetGroup(GameMatcher.ChestTimer);

    protected override bool Filter(GameEntity entity) => entity.IsEnabled;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            if (ConfigManager.GetConfigEntity(entity) is not { hasTapActionConfig: true } config)
                continue;
            if (config.hasTimedChestConfig)
            {
                if (config.tapActionConfig.showConfirmationPopup && !entity.isUnlockedChest)
                    OfferUnlocking(entity);
            }
            else if (config.tapActionConfig.doubleTapAction != null)
            {
                entity.RequestTapAction(config, isDoubleTap: true, asks: true);
            }
        }
    }

    private void OfferUnlocking(GameEntity chest)
    {
        if (unlockingChests.Count == 0)
            UIManager.Instance!.ShowPopup(UIIDs.Popups.TIMED_CHEST_UNLOCK, new TimedChestUnlockPopupProperties { entity = chest });
        else
            UIManager.Instance!.ShowPopup(UIIDs.Popups.TIMED_CHEST, new TimedChestPopupProperties { entity = chest });
    }
}
