namespace Quorvel.Pinegrove;

/// <summary>Puts away what is dropped on the storage button.</summary>
public sealed class DragAndAddToObjectStorageSystem(Contexts contexts) : DropButtonSystem(contexts)
{
    private static readonly Matcher<GameEntity> Stored = GameMatcher.AllOf(GameMatcher.CampObject, GameMatcher.InObjectStorage);

    protected override GameEntity? Button => gameContext.objectStorageButtonEntity;

    protected override bool IsHovered => Button is { hasObjectStorageButtonHover: true };

    /// <summary>Objects without a place on the grid would never find out again.</summary>
    public static bool CanStoreInStorage(GameEntity entity, ConfigEntity? config = null)
    {
        config ??= ConfigManager.GetConfigEntity(entity);
        return config is { hasGridObject: true, isCannotStoreInStorage: false } && !entity.isCannotStoreInStorage;
    }

    public static bool IsStorageFull() =>
        Contexts.sharedInstance.game.GetGroup(Stored).Count >= Contexts.sharedInstance.player.playerDataEntity!.objectStorageSize.size;

    protected override Vector2 GetPoint(GameEntity button) => button.position.value;

    protected override void OnEnter(GameEntity entity) => Button!.AddObjectStorageButtonHover(IsStorageFull(), CanStoreInStorage(entity));

    protected override void OnLeave() => Button!.RemoveObjectStorageButtonHover();

    protected override void OnDrop(GameEntity entity)
    {
        if (IsStorageFull() || !CanStoreInStorage(entity) || !entity.CanBeTaken())
            return;
        entity.RemoveFromGrid();
        if (entity.hasGridElement)
            entity.RemoveGridElement();
        if (entity.hasView)
            entity.isDestroyView = true;
        entity.isInObjectStorage = true;
        entity.isPutDown = false;
        Button!.ReplaceObjectDraggedToStorage(entity.id.value);
        AnalyticsUtils.SendStorageEvent(Constants.Analytics.PUT_ACTION, entity.id.value);
    }
}
