namespace Quorvel.Pinegrove;

/// <summary>The board as a grid of entities: tiles on one layer, the objects that stand on them on the next.</summary>
public class EntityGrid(int layers, Vector2Int size, IGridWorldPresenter presenter) : QVGrid<GameEntity>(layers, size, presenter)
{
    public const int TILES = 0;
    public const int OBJECTS = 1;

    /// <summary>What holds the cell at a place of the world.</summary>
    public GameEntity? FindObject(Vector2 place) => Get(OBJECTS, Presenter.GetGridPosition(place), out var thing) ? thing : null;

    /// <summary>Places the entity, which has a grid element already, and notes the place there.</summary>
    public override bool TrySet(int layer, Vector2Int position, Vector2Int size, GameEntity value)
    {
        if (!base.TrySet(layer, position, size, value))
            return false;
        var element = value.gridElement;
        value.ReplaceGridElement(element.grid, layer, position, size, element.pivotOffset);
        return true;
    }
}
