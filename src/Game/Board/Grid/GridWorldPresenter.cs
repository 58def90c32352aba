namespace Quorvel.Pinegrove;

/// <summary>Tells where the cells of a board lie in the world.</summary>
public interface IGridWorldPresenter
{
    /// <summary>The centre of the cell.</summary>
    Vector2 GetWorldPosition(Vector2Int gridPosition);

    /// <summary>The centre of the cell as if the board lay on the world's origin.</summary>
    Vector2 GetLocalPosition(Vector2Int gridPosition);

    /// <summary>The cell under the point; it may lie beside the board.</summary>
    Vector2Int GetGridPosition(Vector2 worldPosition);

    Vector2 GetGridOrigin();

    Vector2 GetTileSize();

    float GetBoardWidth();

    float GetBoardHeight();
}

/// <summary>A board of even rows and columns around its origin, whose height counts downwards.</summary>
public sealed class GridWorldPresenter(Vector2 origin, Vector2Int size, Vector2 tileSize, Vector2 spacing) : IGridWorldPresenter
{
    private readonly Vector2 pitch = tileSize + spacing;

    private Vector2 Offset => new(origin.x, -origin.y);

    private Vector2 BoardSize => pitch * size - spacing;

    public Vector2 GetWorldPosition(Vector2Int gridPosition) => GetLocalPosition(gridPosition) + Offset;

    public Vector2 GetLocalPosition(Vector2Int gridPosition) => pitch * gridPosition + tileSize * 0.5f - BoardSize * 0.5f;

    public Vector2Int GetGridPosition(Vector2 worldPosition)
    {
        var fromCorner = worldPosition - Offset + BoardSize * 0.5f;
        return new Vector2Int((int)MathF.Floor(fromCorner.x / pitch.x), (int)MathF.Floor(fromCorner.y / pitch.y));
    }

    public Vector2 GetGridOrigin() => origin;

    public Vector2 GetTileSize() => tileSize;

    public float GetBoardWidth() => BoardSize.x;

    public float GetBoardHeight() => BoardSize.y;
}
