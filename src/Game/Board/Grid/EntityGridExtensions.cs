using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Placing entities on their grid and taking them off.</summary>
public static class EntityGridExtensions
{
    extension(GameContext game)
    {
        /// <summary>The board of the current stage, and nothing between stages.</summary>
        public EntityGrid? Board => game.stageGridEntity?.grid.grid;

        /// <summary>The same for work that needs a board; a missing one is reported.</summary>
        /// <param name="where">Stands at the end of the report.</param>
        public EntityGrid? FindBoard(string where = "")
        {
            if (game.Board is { } board)
                return board;
            ErrorReporting.RecordException("Missing entity", "Camp grid entity is missing!" + where);
            return null;
        }
    }

    extension(GridComponent component)
    {
        /// <summary>The free cell near a point, also one in the mist, or the one under it when so many tries find none. Nothing uses it yet.</summary>
        public Vector2Int GetNearestGridPosition(int layer, Vector2 worldPosition, Vector2Int size, int maxIteration)
        {
            var grid = component.grid;
            var start = grid.ClampGridPosition(grid.Presenter.GetGridPosition(worldPosition), size);
            var known = new HashSet<Vector2Int> { start };
            var open = new Queue<Vector2Int>([start]);
            for (var i = 0; i < maxIteration && open.TryDequeue(out var cell); i++)
            {
                if (!grid.Get(layer, cell, out _))
                    return cell;
                foreach (var next in GetNeighbours(cell, diagonal: false)
                    .OrderBy(next => Vector2.Distance(worldPosition, grid.Presenter.GetWorldPosition(next)))
                    .Select(next => grid.ClampGridPosition(next, size)))
                {
                    if (known.Add(next))
                        open.Enqueue(next);
                }
            }
            return start;
        }

        /// <summary>The cells around a point that hold nothing on the layer, also those in the mist. Nothing uses it yet.</summary>
        public List<Vector2Int> GetEmptyNeighbourGridPositions(int layer, Vector2 worldPosition) =>
            [.. GetNeighbours(component.grid.Presenter.GetGridPosition(worldPosition), diagonal: true).Where(cell => !component.grid.Get(layer, cell, out _))];
    }

    extension(GridElementComponent element)
    {
        /// <summary>The grid that the element stands on.</summary>
        public EntityGrid entityGrid => element.grid.grid.grid;
    }

    /// <summary>The cells around one, also beyond the board: above, below, right, left and then the corners. Only the two searches above use it.</summary>
    public static Vector2Int[] GetNeighbours(Vector2Int position, bool diagonal)
    {
        Vector2Int[] steps = [new(0, 1), new(0, -1), new(1, 0), new(-1, 0), new(1, 1), new(-1, -1), new(-1, 1), new(1, -1)];
        return [.. steps.Take(diagonal ? 8 : 4).Select(step => position + step)];
    }

    extension(GameEntity entity)
    {
        public bool PlaceToGrid(GameEntity grid, int layer, Vector2Int position, Vector2Int size) =>
            grid.grid.grid.TrySet(layer, position, size, entity);

        /// <summary>Places the entity on another cell of its own grid and layer.</summary>
        public bool PlaceToGrid(Vector2Int position) => entity.PlaceToGrid(entity.gridElement.layer, position);

        public bool PlaceToGrid(int layer, Vector2Int position) =>
            entity.PlaceToGrid(entity.gridElement.grid, layer, position, entity.gridElement.size);

        /// <summary>
        /// Frees the cells that the entity holds, and no others: its grid element may name cells that belong to another
        /// object by now. The grid element itself stays.
        /// </summary>
        public void RemoveFromGrid()
        {
            if (!entity.hasGridElement || entity.gridElement.grid is not { hasGrid: true })
                return;
            var element = entity.gridElement;
            var (grid, layer) = (element.entityGrid, element.layer);
            foreach (var cell in EntityGrid.GetGridPositions(element.position, element.size))
            {
                if (grid.Get(layer, cell, out var holder) && holder == entity)
                    grid.Remove(layer, cell, Vector2Int.One);
            }
        }

        /// <summary>Moves the entity to the free cell nearest to one. If there is none, it waits for room, and the answer is false.</summary>
        /// <param name="taken">Cells that it has to leave free.</param>
        public bool MakeWay(Vector2Int near, IReadOnlyCollection<Vector2Int>? taken = null)
        {
            entity.RemoveFromGrid();
            if (CampGridHelper.GetPlaceableEmptyCell(near, entity.gridElement.size, taken) is { } cell && entity.PlaceToGrid(cell))
                return true;
            entity.RemoveGridElement();
            entity.AddToIncomingItems();
            return false;
        }

        /// <summary>Lets the entity glide from where it is seen to the cell that it holds.</summary>
        public void GlideToCell()
        {
            var target = entity.gridElement.entityGrid.Presenter.GetWorldPosition(entity.gridElement.position);
            entity.ReplaceMoveToPosition(entity.position.value, target, Constants.Game.MOVE_TO_GRID_TIME);
        }
    }
}
