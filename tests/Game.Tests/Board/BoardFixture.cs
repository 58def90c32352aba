using Hollowmarch.Ecs;
using Hollowmarch.Engine;
using Quorvel.Pinegrove;

namespace Hollowmarch.Game.Tests;

/// <summary>A board without a stage around it: a grid with a few kinds of objects, and only the systems that a test names.</summary>
internal sealed class BoardFixture : IDisposable
{
    private const string Records = """
        {
          "grass": { "TileConfig": { "generateObject": false } },
          "stone": { "GridObject": { "size": { "x": 1, "y": 1 } }, "Draggable": {} },
          "log": { "GridObject": { "size": { "x": 2, "y": 1 } } },
          "leaf": { "Draggable": {} }
        }
        """;

    public BoardFixture(int width, int height, params Func<Contexts, ISystem>[] systems)
    {
        Contexts.sharedInstance = null;
        Service = new EntityService(Contexts.sharedInstance.game);
        ConfigManager.LoadJSON(Records);
        Systems.Add(new EmptyTileSystem(Contexts.sharedInstance));
        foreach (var system in systems)
            Systems.Add(system(Contexts.sharedInstance));
        Systems.Initialize();
        Grid = Service.CreateCampGrid(new Vector2Int(width, height)).grid.grid;
        foreach (var cell in EntityGrid.GetGridPositions(Vector2Int.Zero, Grid.Size))
            Service.CreateCampTile("grass", cell);
    }

    public HeadlessHost Host { get; } = new();

    public EntityService Service { get; }

    public EntityGrid Grid { get; }

    public Feature Systems { get; } = new();

    public GameEntity Tile(int x, int y) => Grid.grid[EntityGrid.TILES][x, y]!;

    public GameEntity? ObjectAt(int x, int y) => Grid.grid[EntityGrid.OBJECTS][x, y];

    public GameEntity Put(string id, int x, int y) => Service.CreateCampObject(id, new Vector2Int(x, y), isDead: false)!;

    /// <summary>One frame of the named systems.</summary>
    public void Step(float seconds)
    {
        Host.Step(seconds);
        Systems.Execute();
        Systems.Cleanup();
    }

    public void Dispose() => Host.Dispose();

    /// <summary>Every object holds exactly its own cells, and waits when it has none.</summary>
    public static void AssertNoGhosts() => BoardRules.AssertSound(Contexts.sharedInstance.game);
}
