using BenchmarkDotNet.Attributes;
using Hollowmarch.Ecs;
using Hollowmarch.Engine;
using Quorvel.Pinegrove;

namespace Hollowmarch.Bench;

/// <summary>A frame of the running game: 400 objects on 400 cells, all in view.</summary>
[MemoryDiagnoser]
public class CampBenchmarks
{
    private static readonly Vector2Int BoardSize = new(16, 25);

    private BenchWindow window = null!;
    private GameEntity[] objects = [];
    private float time;

    [GlobalSetup]
    public void SetUp()
    {
        window = new BenchWindow();
        GameProgram.Start();
        while (Contexts.sharedInstance is not { game: { hasGameState: true, gameState.currentState: GameState.Stage, cameraEntity: not null } })
            window.Frame();
        Build(Contexts.sharedInstance.game);
        window.Settle();
    }

    [GlobalCleanup]
    public void CleanUp()
    {
        window.Dispose();
        GameProgram.Reset();
    }

    [Benchmark(Description = "nothing moves")]
    public void Idle() => window.Frame();

    [Benchmark(Description = "one object is dragged")]
    public void Dragging()
    {
        var (sin, cos) = MathF.SinCos(time += 0.05f);
        objects[0].ReplaceDragging(Screen.Size / 2 + new Vector2(cos, sin) * 300);
        objects[0].ReplacePosition(new Vector3(cos * 4, sin * 4));
        window.Frame();
    }

    private void Build(GameContext game)
    {
        foreach (var entity in game.GetGroup(GameMatcher.AnyOf(GameMatcher.GridElement, GameMatcher.CampObject, GameMatcher.LockedLand)).GetEntities())
            entity.isDestroyed = true;
        window.Frame();
        game.stageGridEntity?.Destroy();

        GameServices.Entity.CreateCampGrid(BoardSize);
        var kinds = Contexts.sharedInstance.config.GetGroup(ConfigMatcher.AllOf(ConfigMatcher.GridObject, ConfigMatcher.MergeConfig)).GetEntities()
            .Where(static record => record.gridObject.size == Vector2Int.One).Select(static record => record.id.value).ToArray();
        foreach (var cell in EntityGrid.GetGridPositions(Vector2Int.Zero, BoardSize))
        {
            GameServices.Entity.CreateCampTile((cell.x + cell.y) % 2 == 0 ? "grass_a" : "grass_b", cell);
            GameServices.Entity.CreateCampObject(kinds[(cell.x * 7 + cell.y * 3) % kinds.Length], cell, isDead: false);
        }
        objects = game.GetGroup(GameMatcher.CampObject).GetEntities();
        game.cameraEntity!.ReplaceCameraBounds(0, 0, -20, -20, 20, 20, 0.5f, 3);
        WorldCamera.Main!.Size = BoardSize.y * 1.25f / 2;
    }
}
