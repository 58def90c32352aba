using Newtonsoft.Json;
using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// The board grid, on the grid's own entity.
[Game]
public sealed class GridComponent : IComponent
{
    public EntityGrid grid;
}

/// Marks the grid of the current stage.
[Game, Unique]
public sealed class StageGrid : IComponent;

/// Place of a tile or an object on a grid.
[Game]
public sealed class GridElementComponent : IComponent
{
    [JsonIgnore]
    public GameEntity grid;
    public int layer;
    public Vector2Int position;
    public Vector2Int size;

    /// Half the way from the first to the last cell of the footprint; worked out when first asked for.
    [JsonIgnore]
    public Vector2? pivotOffset;
}

/// Footprint of an object in cells. A record without it stands off the grid.
[Config]
public sealed class GridObjectComponent : IComponent
{
    public Vector2Int size;
}

/// A tile, and whether a tile lies to the left, above, to the right and below.
[Game]
public sealed class TileComponent : IComponent
{
    public bool[]? adjacents;
}

/// No object stands on the tile.
[Game, Event(Any, Added), Event(Any, Removed)]
public sealed class EmptyComponent : IComponent;

/// Command: place the object on a cell.
[Game]
public sealed class PlaceComponent : IComponent
{
    public Vector2Int position;
    public bool isNewPlacement;
}

/// Command: place the object where its grid element says.
[Game]
public sealed class PlaceGridObjectComponent : IComponent;
