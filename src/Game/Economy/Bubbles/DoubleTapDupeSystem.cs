namespace Quorvel.Pinegrove;

/// <summary>A double tap on a bubble asks whether to open it.</summary>
public sealed class DoubleTapDupeSystem(Contexts contexts, UIManager screens) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.DuplicateObject, GameMatcher.DoubleTapped))
{
    protected override bool Filter(GameEntity entity) => entity.isDoubleTapped;

    protected override void Execute(List<GameEntity> entities) =>
        screens.ShowPopup(UIIDs.Popups.UNLOCK_DUPE, new UnlockDupePopupProperties { objectUid = entities[0].uniqueId.id });
}
