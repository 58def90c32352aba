namespace Quorvel.Pinegrove;

/// <summary>Decides where a dropped object goes: to the cell under it, or back to its own.</summary>
public sealed class CompleteGridDraggingSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.PutDown, GameMatcher.GridElement))
{
    /// <summary>Whether an object may be dropped there. What stands in its way must be movable.</summary>
    public static bool CanPlace(EntityGrid grid, Vector2Int position, Vector2Int size)
    {
        foreach (var cell in EntityGrid.GetGridPositions(position, size))
        {
            if (!grid.Get(EntityGrid.TILES, cell, out var tile) || tile.hasLockedTile)
                return false;
            if (grid.Get(EntityGrid.OBJECTS, cell, out var occupant) && !occupant.isDraggable)
                return false;
        }
        return true;
    }

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            entity.RemoveFromGrid();
            var element = entity.gridElement;
            var grid = element.entityGrid;
            var target = grid.Presenter.GetGridPosition(entity.position.value);
            var isAccepted = !IsHidden(element, target) && !GameServices.Tutorial.IsOverTutorialWorld(entity.position.value)
                && (CanPlace(grid, target, element.size)
                    || grid.Get(EntityGrid.OBJECTS, target, out var occupant) && entity.MergesOnto(occupant));
            entity.ReplacePlace(isAccepted ? target : element.position, isAccepted);
            if (entity.hasMoveToPosition)
                entity.RemoveMoveToPosition();
            entity.isPutDown = false;
        }
    }

    /// <summary>
    /// What a finger lets go on a card or a button beside the camp goes back. So does what it lets go on the rail or the shelf, if nobody would
    /// find it there, as the cells lie wholly below them.
    /// </summary>
    private bool IsHidden(GridElementComponent element, Vector2Int cell)
    {
        if (Input.Fingers.LastOrDefault(static one => one.Phase == FingerPhase.Up) is not { } finger)
            return false;
        var bottom = element.entityGrid.Presenter.GetWorldPosition(cell).y - EntityService.TileSize / 2;
        var seen = contexts.game.cameraEntity!.FreeView(Rail.Height);
        return bottom + element.size.y * EntityService.TileSize < seen.Y || bottom > seen.YMax || FreeRoom.IsCovered(finger.Position);
    }
}
