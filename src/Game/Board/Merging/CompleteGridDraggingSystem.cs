namespace Quorvel.Pinegrove;

/// <summary>Decides where a dropped object goes: to the cell under it, or back to its own.</summary>
public sealed class CompleteGridDraggingSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game,
    GameMatcher.AllOf(GameMatcher.PutDown, GameMatcher.GridElement))
{
    /// <summary>What is put down on the rail or the shelf goes back: nobody would find it on a cell below them.</summary>
    private bool IsLetGoOnPanel
    {
        get
        {
            if (Input.Fingers is not [.., { Phase: FingerPhase.Up } finger])
                return false;
            var (place, seen) = (WorldCamera.Main!.ScreenToWorld(finger.Position), contexts.game.cameraEntity!.FreeView(Rail.Height));
            return place.y < seen.Y || place.y > seen.YMax;
        }
    }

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
            var isAccepted = !IsLetGoOnPanel && !GameServices.Tutorial.IsOverTutorialWorld(entity.position.value)
                && (CanPlace(grid, target, element.size)
                    || grid.Get(EntityGrid.OBJECTS, target, out var occupant) && entity.MergesOnto(occupant));
            entity.ReplacePlace(isAccepted ? target : element.position, isAccepted);
            if (entity.hasMoveToPosition)
                entity.RemoveMoveToPosition();
            entity.isPutDown = false;
        }
    }
}
