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
}
