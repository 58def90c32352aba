using Hollowmarch.Engine;
using Quorvel.Pinegrove;

namespace Hollowmarch.Game.Tests;

/// <summary>The running game with a small empty meadow in place of the camp.</summary>
internal sealed class Meadow : IDisposable
{
    private readonly GameDriver game = new();
    private readonly int earlierFaults;

    public Meadow(int width, int height, string tile = "grass_a")
    {
        Clear();
        GameServices.Entity.CreateCampGrid(new Vector2Int(width, height));
        foreach (var cell in EntityGrid.GetGridPositions(Vector2Int.Zero, Grid.Size))
            GameServices.Entity.CreateCampTile(tile, cell);
        Camera.SetZoom(1);
        Camera.ReplaceCameraBounds(0, 0, -15, -20, 15, 20, 0.5f, 2);
        Camera.ReplaceCameraPosition(Constants.Camera.DEFAULT_POSITION, false);
        game.Step();
        earlierFaults = game.Faults.Count();
    }

    public GameDriver Game => game;

    /// <summary>What went wrong on the meadow.</summary>
    public IEnumerable<string> Faults => game.Faults.Skip(earlierFaults).Select(static fault => $"{fault.Text} {fault.Exception}");

    public static GameContext Context => GameDriver.Contexts.game;

    public static GameEntity Camera => Context.cameraEntity!;

    public static EntityGrid Grid => Context.stageGridEntity!.grid.grid;

    /// <summary>Ids of the objects on the board, with their cells.</summary>
    public static Dictionary<Vector2Int, string> Objects => Context.GetGroup(GameMatcher.AllOf(GameMatcher.CampObject, GameMatcher.GridElement).NoneOf(GameMatcher.ProcessMerge))
        .GetEntities().ToDictionary(static entity => entity.gridElement.position, static entity => entity.id.value);

    public static IEnumerable<string> Waiting => Context.GetGroup(GameMatcher.IncomingItem).GetEntities().Select(static entity => entity.id.value);

    public GameEntity Put(string id, int x, int y, bool isDead = false)
    {
        var entity = GameServices.Entity.CreateCampObject(id, new Vector2Int(x, y), isDead)!;
        game.Step();
        return entity;
    }

    /// <summary>Halves lie between two cells.</summary>
    public void Drag(float fromX, float fromY, float toX, float toY, int frames = 3) => game.Drag(Point(fromX, fromY), Point(toX, toY), frames);

    public void Tap(int x, int y) => game.Touch(Point(x, y));

    public static Vector2 Point(float x, float y)
    {
        var first = Grid.Presenter.GetWorldPosition(Vector2Int.Zero);
        return WorldCamera.Main!.WorldToScreen(first + new Vector2(x, y) * Grid.Presenter.GetTileSize());
    }

    public static void AssertSound()
    {
        foreach (var entity in Context.GetGroup(GameMatcher.Destroyed).GetEntities())
            entity.Destroy();
        BoardRules.AssertSound(Context);
    }

    public void Dispose() => game.Dispose();

    private void Clear()
    {
        foreach (var entity in Context.GetGroup(GameMatcher.AnyOf(GameMatcher.GridElement, GameMatcher.CampObject, GameMatcher.LockedLand)).GetEntities())
            entity.isDestroyed = true;
        game.Step();
        Context.stageGridEntity?.Destroy();
    }
}
