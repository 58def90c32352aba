namespace Quorvel.Pinegrove;

/// The ground that an object covers, seen from its view. Objects off the grid cover as much as one cell.
public static class Footprint
{
    public const float CellSize = 1.25f;

    public static Rect Of(GameEntity entity) => entity is { hasGridElement: true, gridElement: var element }
        ? Rect.FromCenter(element.PivotOffset(), (Vector2)element.size * CellSize)
        : Rect.FromCenter(Vector2.Zero, Vector2.One * CellSize);
}
