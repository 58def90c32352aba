using BenchmarkDotNet.Attributes;
using Hollowmarch.Engine;
using Quorvel.Pinegrove;

namespace Hollowmarch.Bench;

/// <summary>The running game with a crowded board, without drawing.</summary>
[MemoryDiagnoser]
public class Board
{
    private const int Width = 70;

    private HeadlessHost host = null!;
    private GameController controller = null!;
    private GameEntity[] objects = null!;

    [Params(400, 4000)]
    public int Objects { get; set; }

    [GlobalSetup]
    public void Build()
    {
        host = new HeadlessHost();
        BenchGame.Start();
        var game = Contexts.sharedInstance.game;
        while (game is not { hasGameState: true, gameState.currentState: GameState.Stage })
            host.Step();
        foreach (var entity in game.GetGroup(GameMatcher.GridElement).GetEntities())
            entity.isDestroyed = true;
        host.Step();
        game.stageGridEntity!.Destroy();
        GameServices.Entity.CreateCampGrid(new Vector2Int(Width, Width));
        string[] kinds = ["firewood_1", "firewood_2", "stone_1", "stump_1", "mushroom_1"];
        objects = new GameEntity[Objects];
        for (var i = 0; i < Objects; i++)
        {
            var cell = new Vector2Int(i % Width, i / Width);
            GameServices.Entity.CreateCampTile("grass_a", cell);
            objects[i] = GameServices.Entity.CreateCampObject(kinds[i % kinds.Length], cell, isDead: false)!;
        }
        host.Run(2);
        controller = Scene.Current.FindByName("_Game")!.Need<GameController>();
    }

    /// <summary>All systems, while nothing happens.</summary>
    [Benchmark]
    public void Resting() => controller.RunSystems();

    /// <summary>All systems, while a tenth of the objects is on its way.</summary>
    [Benchmark]
    public void Moving()
    {
        for (var i = 0; i < Objects; i += 10)
            objects[i].ReplaceMoveToPosition(objects[i].position.value, objects[i].position.value, 10);
        controller.RunSystems();
    }

    /// <summary>A whole frame, with what the views and screens do.</summary>
    [Benchmark]
    public void Frame() => host.Step();

    [GlobalCleanup]
    public void CleanUp()
    {
        host.Dispose();
        GameProgram.Reset();
    }
}
