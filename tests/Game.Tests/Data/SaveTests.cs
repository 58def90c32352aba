using System.Buffers.Binary;
using Hollowmarch.Engine;
using Newtonsoft.Json;
using Quorvel.Framework;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>The saved game: what is in the file, when it gets there, and what comes back.</summary>
public sealed class SaveTests : IDisposable
{
    private readonly SaveFixture save = new();

    public void Dispose() => save.Dispose();

    [Fact]
    public void The_records_of_a_stage_are_written_member_by_member()
    {
        using var language = new Language("de-DE");
        var oak = save.AddObject("oak_1", new(4, 7));
        oak.AddPosition(new Vector3(1, 2.5f, -3));
        oak.isDraggable = true;
        oak.isDeadObject = true;
        save.AddObject("sold", new(0, 0)).AddSoldObject(null, "gold", 5);
        save.AddObject("gone", new(0, 0)).isDestroyed = true;
        AddTile(new(4, 7)).AddTileObjectGeneration(0.5f, 60, ["oak_1"]);
        AddTile(new(5, 7)).AddLockedTile(1, 0, null);
        var clearable = AddTile(new(6, 7));
        clearable.AddLockedTile(1, 0, null);
        clearable.isUnlockable = true;
        var quest = Contexts.sharedInstance.quest.CreateEntity();
        quest.AddId("q_1");
        quest.AddCampQuest(true);
        quest.AddObjectConsumeQuest(new() { ["oak_3"] = 2, ["oak_1"] = 1 });

        save.Data.SaveAll();

        Assert.Equal("""
            {"id":"camp_3",
            "objects":[{"DeadObject":{},"GridElement":{"layer":1,"position":{"x":4,"y":7},"size":{"x":1,"y":1}},"Id":{"value":"oak_1"},"Position":{"value":{"x":1.0,"y":2.5,"z":-3.0}}}],
            "world":null,
            "unlockedTiles":[{"position":{"x":4,"y":7},"generationTimer":0.5,"generationDuration":60.0}],
            "unlockableTiles":[{"position":{"x":6,"y":7}}],
            "cameraPosition":{"x":1.5,"y":-2.0},
            "stageQuests":[{"CampQuest":{"isMainQuest":true},"ObjectConsumeQuest":{"objects":{"oak_3":2,"oak_1":1}},"Id":{"value":"q_1"}}],
            "stageConversations":[],
            "globalGenerator":null,
            "cameraZoom":1.25,
            "shopObjectOffers":null,
            "completedConversationData":null}
            """.ReplaceLineEndings(""), SaveFixture.File()["camp_3"]);
    }

    [Fact]
    public void What_was_saved_comes_back_in_its_order()
    {
        save.AddObject("oak_2", new(1, 1)).AddPosition(new Vector3(0.1f, float.NaN));
        save.AddObject("oak_1", new(2, 1));
        save.Player.playerDataEntity!.ReplaceCurrency(new() { ["gold"] = 0.1, ["gem"] = 1e12 }, []);
        save.Data.SaveAll();
        save.Start();

        var stage = save.Data.GetStageData("camp_3")!;
        var objects = save.Game.DeserializeGroup(stage.objects!);
        Assert.Equal([("oak_2", new(1, 1)), ("oak_1", new(2, 1))], objects.Select(item => (item.id.value, item.gridElement.position)));
        Assert.Equal((0.1f, float.NaN), (objects[0].position.value.x, objects[0].position.value.y));
        var player = save.Player.DeserializeEntity(save.Data.DB.Get<OrderedDictionary<string, object>>(DataService.PLAYER_DATA)!);
        Assert.Equal(new() { ["gold"] = 0.1, ["gem"] = 1e12 }, player.currency.dict);
        Assert.False(player.isPlayerData);
    }

    [Fact]
    public void A_broken_component_costs_only_itself_on_the_board_and_stops_everything_for_the_player()
    {
        var records = QVJson.Deserialize<List<OrderedDictionary<string, object>>>("""
            [{ "Id": { "value": "oak" }, "UniqueId": { "id": "1" }, "GridElement": 5, "Position": { "value": "x" }, "position": {}, "Stage": { "id": "x" } },
             { "Id": { "value": "elm" }, "UniqueId": { "id": "1" } }]
            """)!;

        var objects = save.Game.DeserializeGroup(records);

        Assert.Equal(["Id, UniqueId", "Id"], objects.Select(item => string.Join(", ", item.ToDict().Keys.Order())));
        var count = save.Game.Count;
        Assert.Contains("GridElement", Assert.Throws<JsonException>(() => save.Game.DeserializeEntity(records[0])).Message);
        Assert.Equal(count, save.Game.Count);
    }

    [Fact]
    public void A_save_whose_player_cannot_be_read_stays_as_it_is()
    {
        save.Game.SetCampRewards(null, "gift", null);
        save.Data.SaveAll();
        save.Data.DB.Set(DataService.PLAYER_DATA, "{\"Currency\":{\"di", flush: true);
        var before = SaveFixture.File();
        save.Start();

        Assert.ThrowsAny<JsonException>(() => save.Data.DB.Get<OrderedDictionary<string, object>>(DataService.PLAYER_DATA));
        save.Data.SaveAll();
        save.Data.DB.Flush();
        Assert.Equal(before, SaveFixture.File());

        SQLiteDB.SetAside();
        Assert.Empty(SaveFixture.File());
        var kept = Assert.Single(Directory.GetFiles(App.PersistentDataPath, "brak_db_*.db"));
        File.Copy(kept, Path.Combine(App.PersistentDataPath, "brak_db.db"), overwrite: true);
        Assert.Equal(before, SaveFixture.File());
    }

    [Fact]
    public void A_stage_that_cannot_be_read_begins_anew_and_is_kept()
    {
        save.Data.DB.Set("camp_3", "[]", flush: true);

        Assert.Null(save.Data.GetStageData("camp_3"));

        Assert.Equal(new() { ["camp_3_unreadable"] = "[]" }, SaveFixture.File());
    }

    [Theory]
    [InlineData("null")]
    [InlineData("{}")]
    [InlineData("{\"objects\":[{\"Id\"")]
    public void Each_stage_that_cannot_be_read_is_kept(string damaged)
    {
        save.Data.DB.Set("camp_3_unreadable", "older", flush: false);
        save.Data.DB.Set("camp_3", damaged, flush: true);

        Assert.False(save.Data.CanReadStage("camp_3"));
        save.Data.GetStageData("camp_3");

        Assert.Equal(new() { ["camp_3_unreadable"] = "older", ["camp_3_unreadable_2"] = damaged }, SaveFixture.File());
    }

    [Fact]
    public void Objects_that_the_content_lacks_wait_in_the_save()
    {
        save.AddObject("retired_7", new(1, 1));
        save.Data.SaveAll();
        save.Start();
        ConfigManager.LoadJSON("{}");
        save.Data.KeepUnknownObjects(save.Data.GetStageData("camp_3")!.objects);
        save.Begin();
        save.Data.SaveAll();

        Assert.Contains("retired_7", SaveFixture.File()["camp_3"]);
    }

    [Fact]
    public void A_file_whose_index_is_damaged_goes_on_in_a_new_one()
    {
        save.Data.DB.Set("a", new string('x', 9000), flush: true);
        var path = Path.Combine(App.PersistentDataPath, "brak_db.db");
        using (var file = File.OpenWrite(path))
        {
            file.Position = 2 * 4096; // the page of the table's index
            file.Write(new byte[4096]);
        }

        save.Start();
        save.Data.DB.Set("b", "new", flush: true);

        Assert.Equal(["a", "b"], SaveFixture.File().Keys.Order());
        Assert.Single(Directory.GetFiles(App.PersistentDataPath, "brak_db_*.db"));
    }

    [Fact]
    public void A_full_disk_loses_nothing_and_is_told_once()
    {
        var notices = 0;
        save.Data.DB.WriteFailed += () => notices++;
        save.Data.DB.Set("a", "old", flush: true);
        // Without its journal the database cannot begin to write.
        var journal = Path.Combine(App.PersistentDataPath, "brak_db.db-journal");
        File.Delete(journal);
        Directory.CreateDirectory(journal);

        save.Data.DB.Set("a", "new", flush: true);
        save.Data.DB.Set("b", "new", flush: true);
        Assert.Equal("new", save.Data.DB.Get("a"));
        Assert.Equal(1, notices);

        Directory.Delete(journal);
        Assert.Equal(new() { ["a"] = "old" }, SaveFixture.File());
        save.Data.DB.Flush();
        Assert.Equal(new() { ["a"] = "new", ["b"] = "new" }, SaveFixture.File());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_file_that_somebody_takes_away_in_mid_game_is_written_anew(bool isReplaced)
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Windows keeps open files.");
        var rows = save.Data.DB;
        var path = Path.Combine(App.PersistentDataPath, "brak_db.db");
        rows.Set("older", "1", flush: true);
        File.Copy(path, path + ".copy");
        rows.Delete("older");
        rows.Set("a", "1", flush: true);
        File.Delete(path);
        if (isReplaced)
            File.Move(path + ".copy", path);

        rows.Set("b", "1", flush: true); // finds it gone
        rows.Flush();

        Assert.Equal(new() { ["a"] = "1", ["b"] = "1" }, SaveFixture.File());
        Assert.Equal(isReplaced ? 1 : 0, Directory.GetFiles(App.PersistentDataPath, "brak_db_*.db").Length);
    }

    /// <summary>The whole folder may be away for minutes, and a backup comes in its place.</summary>
    [Fact]
    public void A_save_that_somebody_brings_is_kept_however_many_have_failed_before()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Windows keeps open files.");
        var rows = save.Data.DB;
        var path = Path.Combine(App.PersistentDataPath, "brak_db.db");
        rows.Set("a", "theirs", flush: true);
        File.Move(path, path + ".copy");
        rows.Set("a", "ours", flush: true); // finds it gone
        // Without its journal a new file cannot be written either, and stays empty.
        File.Delete(path + "-journal");
        Directory.CreateDirectory(path + "-journal");
        rows.Flush();
        rows.Flush();

        Directory.Delete(path + "-journal");
        File.Move(path + ".copy", path, overwrite: true);
        rows.Flush();

        Assert.Equal("ours", SaveFixture.File()["a"]);
        File.Move(Assert.Single(Directory.GetFiles(App.PersistentDataPath, "brak_db_*.db")), path, overwrite: true);
        Assert.Equal("theirs", SaveFixture.File()["a"]);
    }

    [Fact]
    public void The_file_shows_the_moment_of_the_last_flush_however_long_the_one_before_takes()
    {
        var rows = save.Data.DB;
        rows.Set("a", "1", flush: false);
        rows.Set("b", "1", flush: false);
        rows.FlushAside();
        rows.Set("a", "2", flush: false);
        rows.Delete("b", flush: false);
        rows.FlushAside();
        rows.Set("c", "3", flush: false);
        Assert.Equal(new() { ["a"] = "2" }, SaveFixture.File());

        save.Host.Step();
        rows.Flush();
        Assert.Equal(new() { ["a"] = "2", ["c"] = "3" }, SaveFixture.File());
    }

    [Fact]
    public void A_disk_that_is_slower_than_the_saves_gets_the_last_one_alone()
    {
        var rows = save.Data.DB;
        var writes = CountWrites();
        using var answer = new ManualResetEventSlim();
        // Not for ever: closing waits for it, and a test that fails would stop all that follow.
        new SqliteDatabase(new SqliteSchema("busy", new SqliteTable("table", "key", SqliteFieldType.String)))
            .InTransactionAside(() => answer.Wait(TimeSpan.FromSeconds(30)));
        foreach (var value in new[] { "first", "second", "last" })
        {
            rows.Set("a", value, flush: false);
            rows.FlushAside();
        }
        answer.Set();
        Assert.Equal("last", SaveFixture.File()["a"]);
        Assert.Equal(writes + 1, CountWrites());

        // SQLite counts them in the file's head.
        static int CountWrites() =>
            BinaryPrimitives.ReadInt32BigEndian(File.ReadAllBytes(Path.Combine(App.PersistentDataPath, "brak_db.db")).AsSpan(24));
    }

    [Fact]
    public void Deleted_data_stays_deleted_whoever_saves()
    {
        save.Data.SaveAll();

        save.Data.DisablePersistency = true;
        Assert.True(DeviceData.Delete(Constants.App.DB_NAME + "*"));
        save.Data.SaveAll();
        save.Data.SetVersion(flush: true);
        save.Data.DB.Set("tutorial_service_data", "{}", flush: true);

        Assert.Empty(Directory.GetFiles(App.PersistentDataPath, "brak_db*"));
        Assert.Null(save.Data.DB.Get(DataService.PLAYER_DATA));
    }

    [Fact]
    public void A_row_keeps_the_time_at_which_it_was_set()
    {
        var written = Time.UtcNow;
        save.Data.DB.Set("a", "1", flush: false);
        save.Host.PassTime(TimeSpan.FromHours(-3));
        save.Data.DB.Set("b", "1", flush: true);
        save.Start();

        Assert.Equal(written, save.Data.DB.GetWriteTime("a"));
        Assert.Equal(written.AddHours(-3), save.Data.DB.GetWriteTime("b"));
        Assert.Equal(Time.UtcNow, save.Data.DB.GetWriteTime("c"));
    }

    [Fact]
    public void The_stage_of_a_live_event_is_dated_by_the_server()
    {
        ConfigManager.LoadJSON("""{ "fair": { "EventConfig": { "stageId": "event_1", "rewardActions": [] } } }""");
        save.Game.stage.id = "event_1";
        save.Data.SaveAll();
        Assert.False(save.Data.DB.HasKey("event_1"));

        save.Player.isServerTimeFetched = true;
        save.ServerTime = 1_900_000_000;
        save.Data.SaveAll();
        Assert.Equal(TimeUtils.FromEpochSeconds(1_900_000_000), save.Data.DB.GetWriteTime("event_1"));
    }

    [Fact]
    public void Rewards_are_kept_until_the_board_that_they_lie_on_is_saved()
    {
        save.Game.SetCampRewards(null, "gift", null);
        save.Data.SaveAll();
        save.Game.RemoveCampRewards();

        save.Game.ReplaceGameState(GameState.Transition, null);
        save.Data.SaveAll();
        Assert.Equal("""{"CampRewards":{"rewards":null,"reward":"gift","dropItems":null}}""", SaveFixture.File()[DataService.CAMP_REWARDS]);

        save.Game.ReplaceGameState(GameState.Stage, null);
        save.Data.SaveAll();
        Assert.False(SaveFixture.File().ContainsKey(DataService.CAMP_REWARDS));
    }

    [Fact]
    public void The_player_is_saved_even_when_the_stage_cannot_be()
    {
        save.Player.playerDataEntity!.AddXp(5);
        save.Game.RemoveCamera();

        save.Data.SaveAll();

        Assert.Contains("\"Xp\"", SaveFixture.File()[DataService.PLAYER_DATA]);
    }

    [Theory]
    [InlineData(59.9f, 0)]
    [InlineData(60, 1)]
    [InlineData(75, 1)]
    [InlineData(75, 0, false)]
    public void The_game_saves_itself_every_minute_on_a_stage(float frame, int saves, bool onStage = true)
    {
        var system = new AutoSaveSystem(Contexts.sharedInstance, save.Data);
        system.Initialize();
        if (!onStage)
            save.Game.RemoveStage();

        save.Host.Step(frame);
        system.Execute();

        Assert.Equal(saves, SaveFixture.File().ContainsKey(DataService.PLAYER_DATA) ? 1 : 0);
        Assert.Equal(frame < 60 ? 60 - frame : 60, save.Player.autoSave.countdown, 0.001f);
    }

    private GameEntity AddTile(Vector2Int cell)
    {
        var tile = save.Game.CreateEntity();
        tile.AddTile(null);
        tile.AddGridElement(null!, 0, cell, new(1, 1), null);
        return tile;
    }
}
