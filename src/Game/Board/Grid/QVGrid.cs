using System.Diagnostics.CodeAnalysis;

namespace Quorvel.Pinegrove;

/// <summary>
/// A board of cells in layers. A value may cover several cells; whoever wants to know is told of each cell that changes,
/// inside the change.
/// </summary>
public class QVGrid<T>
    where T : class
{
    public delegate void CellChangedAction(int layer, Vector2Int position);

    /// <summary>One array for each layer, by column and row.</summary>
    public readonly T?[][,] grid;

    private readonly Dictionary<(int Layer, Vector2Int Position), OrderedDictionary<string, CellChangedAction>> listenerGrid = [];
    private readonly OrderedDictionary<string, CellChangedAction> anyListeners = [];

    public QVGrid(int layers, Vector2Int size, IGridWorldPresenter presenter)
    {
        Size = size;
        Presenter = presenter;
        grid = new T?[layers][,];
        for (var layer = 0; layer < layers; layer++)
            grid[layer] = new T?[size.x, size.y];
    }

    /// <summary>Columns and rows.</summary>
    public Vector2Int Size { get; }

    public IGridWorldPresenter Presenter { get; }

    /// <summary>The cells of a footprint, row by row.</summary>
    public static Vector2Int[] GetGridPositions(Vector2Int position, Vector2Int size)
    {
        var cells = new Vector2Int[size.x * size.y];
        for (var i = 0; i < cells.Length; i++)
            cells[i] = position + new Vector2Int(i % size.x, i / size.x);
        return cells;
    }

    /// <summary>What stands on the cell; false for an empty cell and for one outside the board.</summary>
    public virtual bool Get(int layer, Vector2Int position, [NotNullWhen(true)] out T? value)
    {
        value = LayerValidation(layer) && GridHelper.IsInBounds(Size, position) ? grid[layer][position.x, position.y] : null;
        return value != null;
    }

    /// <summary>Whether the whole footprint lies on the board and holds nothing.</summary>
    public virtual bool IsEmpty(int layer, Vector2Int position, Vector2Int size) =>
        LayerValidation(layer) && PositionValidation(position, size) && HoldsNothing(layer, position, size);

    /// <summary>Puts the value on the footprint. It fails when a cell is taken, also by the value itself: what moves is removed first.</summary>
    public virtual bool TrySet(int layer, Vector2Int position, Vector2Int size, T value)
    {
        if (!IsEmpty(layer, position, size))
            return false;
        foreach (var cell in GetGridPositions(position, size))
            Write(layer, cell, value);
        return true;
    }

    /// <summary>Clears the footprint, whatever stands there, and gives what its last cell held.</summary>
    public virtual T? Remove(int layer, Vector2Int position, Vector2Int size)
    {
        if (!LayerValidation(layer) || !PositionValidation(position, size))
            return null;
        T? last = null;
        foreach (var cell in GetGridPositions(position, size))
        {
            last = grid[layer][cell.x, cell.y];
            Write(layer, cell, null);
        }
        return last;
    }

    public bool PositionValidation(Vector2Int position, Vector2Int size) =>
        size.x <= 0 || size.y <= 0
        || (GridHelper.IsInBounds(Size, position) && GridHelper.IsInBounds(Size, position + size - Vector2Int.One));

    public bool LayerValidation(int layer) => layer >= 0 && layer < grid.Length;

    /// <summary>The nearest place where the footprint lies on the board.</summary>
    public Vector2Int ClampGridPosition(Vector2Int position, Vector2Int size) =>
        new(Clamp(position.x, size.x, Size.x), Clamp(position.y, size.y, Size.y));

    /// <summary>Gives the id that ends the listening.</summary>
    public string AddAnyListener(CellChangedAction listener) => Register(anyListeners, listener);

    public void RemoveAnyListener(string id) => anyListeners.Remove(id);

    /// <summary>Listens to one cell and gives the id that ends the listening. Nothing uses it yet.</summary>
    public string AddListener(int layer, Vector2Int position, CellChangedAction listener)
    {
        if (!listenerGrid.TryGetValue((layer, position), out var listeners))
            listenerGrid.Add((layer, position), listeners = []);
        return Register(listeners, listener);
    }

    public void RemoveListener(int layer, Vector2Int position, string id)
    {
        if (listenerGrid.TryGetValue((layer, position), out var listeners))
            listeners.Remove(id);
    }

    private static int Clamp(int position, int size, int boardSize)
    {
        var overhang = Math.Max(position + size - boardSize, 0);
        return Math.Max(position, 0) - overhang;
    }

    private static string Register(OrderedDictionary<string, CellChangedAction> listeners, CellChangedAction listener)
    {
        var id = Guid.NewGuid().ToString();
        listeners.Add(id, listener);
        return id;
    }

    private bool HoldsNothing(int layer, Vector2Int position, Vector2Int size)
    {
        for (var y = 0; y < size.y; y++)
        {
            for (var x = 0; x < size.x; x++)
            {
                if (grid[layer][position.x + x, position.y + y] != null)
                    return false;
            }
        }
        return true;
    }

    private void Write(int layer, Vector2Int cell, T? value)
    {
        grid[layer][cell.x, cell.y] = value;
        DispatchCellChanged(layer, cell);
        DispatchAnyCellChanged(layer, cell);
    }

    private void DispatchCellChanged(int layer, Vector2Int cell)
    {
        if (listenerGrid.TryGetValue((layer, cell), out var listeners))
            Dispatch(listeners, layer, cell);
    }

    private void DispatchAnyCellChanged(int layer, Vector2Int cell) => Dispatch(anyListeners, layer, cell);

    private static void Dispatch(OrderedDictionary<string, CellChangedAction> listeners, int layer, Vector2Int cell)
    {
        for (var i = 0; i < listeners.Count; i++)
            listeners.GetAt(i).Value(layer, cell);
    }
}
