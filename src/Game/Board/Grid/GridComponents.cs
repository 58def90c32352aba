using Newtonsoft.Json;
using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

namespace Quorvel.Pinegrove;

/// <summary>The board grid, on the grid's own entity.</summary>
[Game]
public sealed class GridComponent : IComponent
{
    public EntityGrid grid;
}

/// <summary>Marks the grid of the current stage.</summary>
[Game, Unique]
public sealed class StageGrid : IComponent;

/// <summary>Place of a tile or an object on a grid.</summary>
[Game]
public sealed class GridElementComponent : IComponent
{
    [JsonIgnore]
    public GameEntity grid;
    public int layer;
    public Vector2Int position;
    public Vector2Int size;

    /// <summary>Half the way from the first to the last cell of the footprint; worked out when first asked for.</summary>
    [JsonIgnore]
    public Vector2? pivotOffset;
}

/// <summary>Footprint of an object in cells. A record without it stands off the grid.</summary>
[Config]
public sealed class GridObjectComponent : IComponent
{
    public Vector2Int size;
}

/// <summary>A tile, and whether a tile lies to the left, above, to the right and below.</summary>
[Game]
public sealed class TileComponent : IComponent
{
    public bool[]? adjacents;
}

/// <summary>No object stands on the tile.</summary>
[Game, Event(Any, Added), Event(Any, Removed)]
public sealed class EmptyComponent : IComponent;

/// <summary>Command: place the object on a cell.</summary>
[Game]
public sealed class PlaceComponent : IComponent
{
    public Vector2Int position;
    public bool isNewPlacement;
}

/// <summary>Command: place the object where its grid element says.</summary>
[Game]
public sealed class PlaceGridObjectComponent : IComponent;
