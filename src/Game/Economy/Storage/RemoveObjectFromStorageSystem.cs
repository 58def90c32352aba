namespace Quorvel.Pinegrove;

/// <summary>Brings an object from the storage back to the board.</summary>
public sealed class RemoveObjectFromStorageSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.InObjectStorage, GameMatcher.RemoveObjectFromStorage))
{
    private const float FlightSpeed = 1.5f;

    private readonly GameContext gameContext = contexts.game;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            var (storage, outside) = (entity.removeObjectFromStorage.storagePosition, entity.removeObjectFromStorage.outsidePosition);
            entity.RemoveRemoveObjectFromStorage();
            var size = ConfigManager.GetConfigEntity(entity)!.gridObject.size;
            if (CampGridHelper.GetPlaceableEmptyCell(Vector2Int.Zero, size) is { } cell)
                TakeOut(entity, cell, size, storage, outside);
            else
                Refuse(storage);
        }
    }

    private void TakeOut(GameEntity entity, Vector2Int cell, Vector2Int size, Vector2 storage, Vector2 outside)
    {
        var grid = gameContext.stageGridEntity!;
        entity.AddGridElement(grid, EntityGrid.OBJECTS, cell, size, null);
        entity.PlaceToGrid(cell);
        entity.ReplacePosition(entity.gridElement.entityGrid.Presenter.GetWorldPosition(cell));
        entity.AddCampObjectBasePrefab();
        entity.isInObjectStorage = false;
        FloatingImageManager.Instance?.FlyWorld(
            "camp_object", storage, outside, 1, scaleDown: true, metadata: entity.id.value, reachTargetId: null,
            movement: new ObjectCollectFloatingImageMovement(), speed: FlightSpeed);
        AnalyticsUtils.SendStorageEvent(Constants.Analytics.REMOVE_ACTION, entity.id.value);
    }

    private static void Refuse(Vector2 storage) => FloatingTextManager.Instance.Create(new FloatingTextManager.FloatingTextData
    {
        text = "No space!",
        worldPosition = storage,
        size = 30,
        duration = 2,
        color = Constants.UI.FLOATING_TEXT_COLOR,
    });
}
