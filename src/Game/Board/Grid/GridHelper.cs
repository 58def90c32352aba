namespace Quorvel.Pinegrove;

/// <summary>Questions about cells that need no board.</summary>
public static class GridHelper
{
    public static bool IsInBounds(Vector2Int bounds, Vector2Int position) =>
        position.x >= 0 && position.x < bounds.x && position.y >= 0 && position.y < bounds.y;

    /// <summary>The neighbours of a cell inside the layer, column by column.</summary>
    public static IEnumerable<Vector2Int> GetAdjacentCells<T>(T[,] layer, Vector2Int position, bool diagonal)
    {
        var bounds = new Vector2Int(layer.GetLength(0), layer.GetLength(1));
        for (var dx = -1; dx <= 1; dx++)
        {
            for (var dy = -1; dy <= 1; dy++)
            {
                var cell = new Vector2Int(position.x + dx, position.y + dy);
                var steps = Math.Abs(dx) + Math.Abs(dy);
                if (steps > 0 && (diagonal || steps == 1) && IsInBounds(bounds, cell))
                    yield return cell;
            }
        }
    }

    /// <summary>The four cells around one, clockwise from above, also beyond the board. Nothing uses it yet.</summary>
    public static Vector2Int[] GetAdjacentPositions(Vector2Int position) =>
        [position + new Vector2Int(0, 1), position + new Vector2Int(1, 0), position + new Vector2Int(0, -1), position + new Vector2Int(-1, 0)];

    /// <summary>The cell without content that is the fewest steps away, also one in the mist. Nothing uses it yet.</summary>
    public static Vector2Int? GetEmptyCell<T>(T?[,] layer, Vector2Int start, bool diagonal)
        where T : class
    {
        foreach (var cell in Flood(layer, start, static (_, _) => true, diagonal))
        {
            if (layer[cell.x, cell.y] == null)
                return cell;
        }
        return null;
    }

    /// <summary>All cells that hang together: the condition compares the content of a cell with that of its neighbour. Nothing uses it yet.</summary>
    public static List<Vector2Int> SearchMatch<T>(T[,] layer, Vector2Int start, Func<T, T, bool> condition, bool diagonal) =>
        [.. Flood(layer, start, condition, diagonal)];

    private static IEnumerable<Vector2Int> Flood<T>(T[,] layer, Vector2Int start, Func<T, T, bool> condition, bool diagonal)
    {
        var known = new HashSet<Vector2Int> { start };
        var queue = new Queue<Vector2Int>([start]);
        while (queue.TryDequeue(out var cell))
        {
            yield return cell;
            foreach (var next in GetAdjacentCells(layer, cell, diagonal))
            {
                if (!known.Contains(next) && condition(layer[cell.x, cell.y], layer[next.x, next.y]) && known.Add(next))
                    queue.Enqueue(next);
            }
        }
    }
}
