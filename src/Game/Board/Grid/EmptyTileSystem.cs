namespace Quorvel.Pinegrove;

/// <summary>Marks the tiles where an object could stand, at once with every change of the board or of a lock.</summary>
public sealed class EmptyTileSystem(Contexts contexts) : IInitializeSystem
{
    private readonly GameContext game = contexts.game;
    private readonly IGroup<GameEntity> lockedGroup = contexts.game.GetGroup(GameMatcher.LockedTile);

    public void Initialize()
    {
        var stageGrid = game.GetGroup(GameMatcher.StageGrid);
        stageGrid.EntityAdded += (_, entity, _, _) => OnCampGridAdded(entity.grid.grid);
        stageGrid.EntityRemoved += (_, _, _, _) => OnCampGridRemoved();
    }

    /// <summary>The listener needs no ending: the grid goes with its stage.</summary>
    private void OnCampGridAdded(EntityGrid grid)
    {
        foreach (var cell in EntityGrid.GetGridPositions(Vector2Int.Zero, grid.Size))
            OnCellChanged(EntityGrid.OBJECTS, cell);
        grid.AddAnyListener(OnCellChanged);
        lockedGroup.EntityAdded += OnLockedTileUpdate;
        lockedGroup.EntityRemoved += OnLockedTileUpdate;
    }

    private void OnCampGridRemoved()
    {
        lockedGroup.EntityAdded -= OnLockedTileUpdate;
        lockedGroup.EntityRemoved -= OnLockedTileUpdate;
    }

    private void OnCellChanged(int layer, Vector2Int cell)
    {
        if (layer == EntityGrid.OBJECTS && game.FindBoard(" (OnCellChanged)") is { } grid && grid.Get(EntityGrid.TILES, cell, out var tile))
            tile.isEmpty = !tile.hasLockedTile && !grid.Get(EntityGrid.OBJECTS, cell, out _);
    }

    private void OnLockedTileUpdate(IGroup<GameEntity> group, GameEntity tile, int index, IComponent component)
    {
        if (game.FindBoard(" (OnDeadTileUpdate)") != null && tile is { IsEnabled: true, isDestroyed: false, hasGridElement: true })
            OnCellChanged(EntityGrid.OBJECTS, tile.gridElement.position);
    }
}
