namespace Quorvel.Pinegrove;

/// <summary>
/// Decides where a dropped object goes: to the cell under it, or back to its own. Food for a generator goes back as well: to
/// drop it there does what a tap on the generator does, and pushes nothing aside.
/// </summary>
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
            var isSeen = !GameServices.Tutorial.IsOverTutorialWorld(entity.position.value);
            var occupant = grid.Get(EntityGrid.OBJECTS, target, out var other) ? other : null;
            var merges = occupant != null && entity.CanMergeWith(occupant);
            var feeds = occupant != null && !merges && occupant.Eats(entity);
            var isAccepted = isSeen && !feeds && (merges || CanPlace(grid, target, element.size));
            if (isSeen && occupant != null && occupant != entity && occupant.id.value == entity.id.value && !entity.CanMerge())
                AnswerText.Say(WhyNoMerge(entity), grid.Presenter.GetWorldPosition(target));
            else if (isSeen && !merges && occupant is { isDeadObject: true })
                AnswerText.Say("Only the same thing wakes it", grid.Presenter.GetWorldPosition(target));
            if (isSeen && feeds)
                occupant!.isTapped = true;
            entity.ReplacePlace(isAccepted ? target : element.position, isAccepted);
            if (entity.hasMoveToPosition)
                entity.RemoveMoveToPosition();
            entity.isPutDown = false;
        }
    }

    private static string WhyNoMerge(GameEntity entity) =>
        ConfigManager.GetConfigEntity(entity)!.HasTag("Chest") ? "Chests don't merge, they open"
            : ConfigManager.GetConfigEntities(ConfigMatcher.MergeConfig).Any(earlier => earlier.mergeConfig.next == entity.id.value)
            ? "Already the best of its kind" : "These two don't merge";
}
