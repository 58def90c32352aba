using BenchmarkDotNet.Attributes;
using Hollowmarch.Engine;
using Quorvel.Pinegrove;

namespace Hollowmarch.Bench;

/// <summary>The player and a stage of 400 objects are saved, down to the disk.</summary>
[MemoryDiagnoser]
public class Saving
{
    private HeadlessHost host = null!;
    private DataService data = null!;

    [GlobalSetup]
    public void Build()
    {
        host = new HeadlessHost();
        Contexts.sharedInstance = null;
        var (game, player) = (Contexts.sharedInstance!.game, Contexts.sharedInstance.player);
        data = new DataService(Contexts.sharedInstance, static () => 0);
        data.LoadDB();
        player.CreateEntity().isPlayerData = true;
        player.playerDataEntity!.AddCurrency(new() { ["gold"] = 100, ["gem"] = 20, ["energy"] = 30 }, []);
        game.SetGameState(GameState.Stage, null);
        game.SetStage("camp_3", false);
        game.SetCamera(null!);
        game.cameraEntity!.AddPosition(default);
        game.cameraEntity.AddOrthographic(8, 1.2f, 1);
        for (var i = 0; i < 400; i++)
        {
            var item = game.CreateEntity();
            item.isCampObject = true;
            item.AddId("oak_" + i % 12);
            item.AddUniqueId(Guid.NewGuid().ToString());
            item.AddPosition(new Vector3(i % 20 * 1.25f, i / 20 * 1.25f));
            item.AddGridElement(null!, 1, new(i % 20, i / 20), new(1, 1), default);
            var tile = game.CreateEntity();
            tile.AddTile(null);
            tile.AddGridElement(null!, 0, new(i % 20, i / 20), new(1, 1), default);
        }
    }

    [Benchmark]
    public void SaveAll() => data.SaveAll();

    [GlobalCleanup]
    public void CleanUp() => host.Dispose();
}
