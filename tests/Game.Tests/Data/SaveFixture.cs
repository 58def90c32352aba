using Hollowmarch.Engine;
using Quorvel.Framework;
using Quorvel.Pinegrove;

namespace Hollowmarch.Game.Tests;

/// <summary>A player on a small stage, with an open save database.</summary>
public sealed class SaveFixture : IDisposable
{
    public SaveFixture(string? dataPath = null, bool begun = true)
    {
        SqliteDatabase.EnableSchemaValidation = true;
        Host = new HeadlessHost(options: new AppOptions("save") { DataPath = dataPath });
        Start();
        if (begun)
            Begin();
    }

    public HeadlessHost Host { get; }

    public DataService Data { get; private set; } = null!;

    public long ServerTime { get; set; }

    public GameContext Game => Contexts.sharedInstance.game;

    public PlayerContext Player => Contexts.sharedInstance.player;

    /// <summary>The program starts again and finds what the file holds.</summary>
    public void Start()
    {
        Contexts.sharedInstance = null;
        Data = new DataService(Contexts.sharedInstance, () => ServerTime);
        Data.LoadDB();
    }

    public void Begin(string stage = "camp_3")
    {
        var player = Player.CreateEntity();
        player.isPlayerData = true;
        player.AddCurrency(new() { ["gold"] = 0 }, []);
        Game.SetGameState(GameState.Stage, null);
        Game.SetStage(stage, false);
        var camera = Game.SetCamera(null!);
        camera.AddPosition(new Vector3(1.5f, -2, -10));
        camera.AddOrthographic(8, 1.25f, 1);
    }

    public GameEntity AddObject(string id, Vector2Int cell)
    {
        var item = Game.CreateEntity();
        item.isCampObject = true;
        item.AddId(id);
        item.AddGridElement(null!, 1, cell, new(1, 1), null);
        return item;
    }

    /// <summary>What a new start would read.</summary>
    public static Dictionary<string, string> File() => new SQLiteDB().GetAllData();

    public void Dispose()
    {
        SqliteDatabase.EnableSchemaValidation = false;
        Host.Dispose();
        Contexts.sharedInstance = null;
    }
}
