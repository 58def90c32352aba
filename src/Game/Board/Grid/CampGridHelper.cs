namespace Quorvel.Pinegrove;

/// <summary>Finds room on the board of the current stage.</summary>
public static class CampGridHelper
{
    /// <summary>Beyond so many cells the free tiles themselves are searched, so that a crowded board stays cheap.</summary>
    private const int MaxFailedCells = 101;
    private const int MaxSearchedTiles = 100;

    private static readonly Matcher<GameEntity> FreeTiles = GameMatcher.AllOf(GameMatcher.Empty, GameMatcher.Tile);

    /// <summary>The nearest cell where an object of that size can stand, never in the mist. Whoever needs room on the board asks here.</summary>
    /// <param name="ignoreList">Cells that must stay free.</param>
    public static Vector2Int? GetPlaceableEmptyCell(Vector2Int gridPosition, Vector2Int size, IReadOnlyCollection<Vector2Int>? ignoreList = null)
    {
        var game = Contexts.sharedInstance.game;
        var freeTiles = game.GetGroup(FreeTiles);
        if (freeTiles.Count == 0)
            return null;
        if (game.FindBoard() is not { } grid)
            return null;

        var start = grid.ClampGridPosition(gridPosition, size);
        var queue = new Queue<Vector2Int>([start]);
        var known = new HashSet<Vector2Int> { start };
        for (var failed = 0; queue.TryDequeue(out var cell);)
        {
            if (IsAllEmpty(grid.grid, EntityGrid.GetGridPositions(cell, size), ignoreList))
                return cell;
            if (++failed == MaxFailedCells)
                return FindAmongFreeTiles(freeTiles, grid, start, size, ignoreList);
            foreach (var neighbour in GridHelper.GetAdjacentCells(grid.grid[EntityGrid.OBJECTS], cell, diagonal: true))
            {
                if (known.Add(neighbour))
                    queue.Enqueue(neighbour);
            }
        }
        return null;
    }

    /// <summary>Whether every cell has an unlocked tile that nothing stands on, and none is to be ignored.</summary>
    public static bool IsAllEmpty(GameEntity?[][,] layers, IEnumerable<Vector2Int> cells, IReadOnlyCollection<Vector2Int>? ignore = null)
    {
        var tiles = layers[EntityGrid.TILES];
        var objects = layers[EntityGrid.OBJECTS];
        var bounds = new Vector2Int(tiles.GetLength(0), tiles.GetLength(1));
        return cells.All(cell =>
            GridHelper.IsInBounds(bounds, cell)
            && tiles[cell.x, cell.y] is { hasLockedTile: false }
            && objects[cell.x, cell.y] == null
            && ignore?.Contains(cell) != true);
    }

    private static Vector2Int? FindAmongFreeTiles(
        IGroup<GameEntity> freeTiles, EntityGrid grid, Vector2Int start, Vector2Int size, IReadOnlyCollection<Vector2Int>? ignoreList)
    {
        Vector2Int? best = null;
        var bestDistance = float.MaxValue;
        foreach (var tile in freeTiles.GetEntities().Take(MaxSearchedTiles))
        {
            var cell = tile.gridElement.position;
            var distance = ((Vector2)(start - cell)).LengthSquared();
            if (distance < bestDistance && IsAllEmpty(grid.grid, EntityGrid.GetGridPositions(cell, size), ignoreList))
                (best, bestDistance) = (cell, distance);
        }
        return best;
    }
}
