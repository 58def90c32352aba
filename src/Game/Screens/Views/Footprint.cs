namespace Quorvel.Pinegrove;

/// <summary>The ground that an object covers, seen from its view. Objects off the grid cover as much as one cell.</summary>
public static class Footprint
{
    public static Rect Of(GameEntity entity) => entity is { hasGridElement: true, gridElement: var element }
        ? Rect.FromCenter(element.PivotOffset(), (Vector2)element.size * EntityService.TileSize)
        : Rect.FromCenter(Vector2.Zero, Vector2.One * EntityService.TileSize);
}
