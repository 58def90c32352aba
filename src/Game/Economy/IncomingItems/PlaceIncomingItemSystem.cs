using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Lets a waiting object fly from the player's finger to the free cell nearest to the middle of the board.</summary>
public sealed class PlaceIncomingItemSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.IncomingItem, GameMatcher.PlaceIncomingItem))
{
    private readonly GameContext gameContext = contexts.game;

    protected override bool Filter(GameEntity entity) => entity.isIncomingItem;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            var record = ConfigManager.GetConfigEntity(entity);
            if (record is { hasGridObject: true } && gameContext.stageGridEntity is { } grid)
                Place(entity, record, grid);
            else
                ErrorReporting.RecordException("Place incoming item error!", $"Has Grid object: {record?.hasGridObject == true} isStageGrid:{gameContext.isStageGrid}");
            entity.isPlaceIncomingItem = false;
        }
    }

    private void Place(GameEntity entity, ConfigEntity record, GameEntity grid)
    {
        var presenter = grid.grid.grid.Presenter;
        var size = record.gridObject.size;
        var finger = WorldCamera.Main!.ScreenToWorld(Input.Pointer);
        if (CampGridHelper.GetPlaceableEmptyCell(presenter.GetGridPosition(Vector2.Zero), size) is not { } cell)
        {
            FloatingTextManager.Instance.SayNoSpaceLeft(finger);
            return;
        }
        if (record.HasTag("Chest"))
            AnalyticsUtils.SendChestEvent("camp", entity);
        entity.isIncomingItem = false;
        entity.AddCampObjectBasePrefab();
        entity.AddGridElement(grid, EntityGrid.OBJECTS, cell, size, null);
        entity.PlaceToGrid(cell);
        entity.ReplacePosition(finger);
        entity.ReplaceMoveToPosition(finger, presenter.GetWorldPosition(cell), Constants.Game.MOVE_TO_GRID_TIME);
        TutorialEvents.OnIncomingItemPlaced.Dispatch();
    }
}
