using Hollowmarch.Engine;
using Microsoft.Data.Sqlite;
using Quorvel.Framework;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>From the first frame to the camp, and from one run to the next.</summary>
public sealed class StartTests
{
    private const float Day = 86400;

    private static PlayerEntity Player => GameDriver.Contexts.player.playerDataEntity!;

    [Theory]
    [InlineData("en-US")]
    [InlineData("de-DE")] // one and a half is 1,5
    [InlineData("tr-TR")] // and the small I has no dot
    public void The_player_finds_everything_again(string culture)
    {
        using var language = new Language(culture);
        using var game = new GameDriver();
        Assert.Equal(1, Player.playerLevel.value);
        Player.currency.dict[Constants.Currencies.GOLD] = 4321.5;

        game.Restart();

        Assert.Equal(4321.5, Player.currency.dict[Constants.Currencies.GOLD]);
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void The_splash_screen_counts_the_files()
    {
        using var game = new GameDriver(enterCamp: false);
        var texts = new List<string>();
        game.RunUntil(() =>
        {
            var text = UIManager.Instance!.SplashScreen.SceneObject.GetInChildren<Label>()?.Text;
            if (text is { Length: > 0 } && text != texts.LastOrDefault())
                texts.Add(text);
            return game.IsInCamp;
        });
        Assert.Equal(Enumerable.Range(0, 16).Select(static file => $"{file} / 16"), texts);
    }

    /// <summary>A player's timers live on while the game does not run, however it was left.</summary>
    [Theory]
    [InlineData(2, "minimised")]
    [InlineData(2, "closed")]
    [InlineData(2, "closed while minimised")]
    [InlineData(-1, "closed")] // the clock was set back: it takes back what a clock set forward gives
    public void Time_away_counts(int hours, string how)
    {
        using var game = new GameDriver();
        Player.dailyBonus.remainingTime = Day;
        var away = TimeSpan.FromHours(hours);
        if (how.Contains("minimised"))
        {
            game.Host.Pause(true);
            game.Host.PassTime(away);
        }
        if (how == "minimised")
            game.Host.Pause(false);
        else
            game.Restart(how == "closed" ? away : TimeSpan.Zero);

        Assert.Equal(Day - hours * 3600, Player.dailyBonus.remainingTime, tolerance: 5f);
    }

    [Fact]
    public void A_damaged_player_is_never_overwritten()
    {
        const string damaged = """{"Currency":{"dict":"a lot"}}""";
        using var game = new GameDriver();
        GameServices.Data.DB.Set(DataService.PLAYER_DATA, damaged, flush: true);

        game.Restart(crash: true, enterCamp: false);
        game.RunUntil(() => Scene.Current.FindByName(PlainDialog.Name) != null, "the question what to do");
        game.Host.Pause(true);
        game.Host.Pause(false);
        game.Press("Try again");
        game.RunUntil(() => Scene.Current.FindByName(PlainDialog.Name) != null, "the question once more");
        Assert.Equal(damaged, new SQLiteDB().Get(DataService.PLAYER_DATA));

        game.Run(1);
        game.Press("Begin a new game");
        game.EnterCamp();
        Assert.Equal(1, Player.playerLevel.value);
        Assert.Equal(2, Directory.GetFiles(game.DataFolder, "brak_db_*.db").Length); // the copy, and the file itself
    }

    [Fact]
    public void A_damaged_camp_is_asked_about_and_costs_nothing_else()
    {
        using var game = new GameDriver();
        Player.ReplacePlayerLevel(5);
        GameServices.Data.SaveAll();
        GameServices.Data.DB.Set("camp_3", "{\"objects\":[", flush: true);

        game.Restart(crash: true, enterCamp: false);
        game.RunUntil(() => Scene.Current.FindByName(PlainDialog.Name) != null, "the question what to do");
        game.Press("Begin the camp anew");
        game.EnterCamp();

        Assert.Equal(5, Player.playerLevel.value);
        Assert.Equal("{\"objects\":[", GameServices.Data.DB.Get("camp_3_unreadable"));
    }

    /// <summary>Level, purse and camp are sound, so the game goes on without a word.</summary>
    [Theory]
    [InlineData(DataService.VERSION, "{\"version\":")]
    [InlineData(DataService.VERSION, "")]
    [InlineData(Constants.Game.TUTORIAL_DATA, "{ broken")]
    [InlineData("delivered_purchases", "null")]
    [InlineData(DataService.SPECIAL_PACK_DATA, "[{")]
    [InlineData(DataService.EVENT_DATA, "[null]")]
    [InlineData(DataService.CAMP_REWARDS, """{"CampRewards":5}""")]
    public void A_damaged_row_beside_the_player_costs_only_itself(string row, string damaged)
    {
        using var game = new GameDriver();
        Player.ReplacePlayerLevel(5);
        GameServices.Data.SaveAll();
        GameServices.Data.DB.Set(row, damaged, flush: true);

        game.Restart(crash: true);
        GameServices.Shop.Purchase("starter_pack");
        game.Run(0.1f);
        GameServices.Data.SaveAll();

        Assert.Equal(5, Player.playerLevel.value);
        Assert.Equal(1, Player.GetPurchaseAmount("starter_pack"));
        Assert.Equal(damaged, GameServices.Data.DB.Get(row + "_unreadable"));
        Assert.NotEqual(damaged, GameServices.Data.DB.Get(row));
        Assert.Null(GameServices.Data.DB.Get(DataService.UPDATED_FROM));
    }

    [Fact]
    public void A_damaged_event_or_pack_costs_only_itself()
    {
        using var game = new GameDriver();
        GameServices.Data.SaveAll();
        GameServices.Data.DB.Set(DataService.EVENT_DATA,
            """[{ "GameEvent": {} }, { "GameEvent": { "eventId": "event_lantern_night" }, "EventProgression": { "value": 7 } }]""", flush: false);
        GameServices.Data.DB.Set(DataService.SPECIAL_PACK_DATA, """[{ "SpecialPack": {} }, { "SpecialPack": { "productId": "starter_pack" } }]""", flush: true);

        game.Restart(crash: true, enterCamp: false);
        game.RunUntil(static () => GameDriver.Contexts.player.playerDataEntity != null);

        Assert.Equal(7, GameDriver.Contexts.player.GetEntityWithGameEvent("event_lantern_night")?.eventProgression.value);
        Assert.NotNull(GameDriver.Contexts.player.GetEntityWithSpecialPack("starter_pack"));
    }

    [Theory]
    [InlineData("{")]
    [InlineData("[null]")]
    [InlineData("-1")]
    public void A_damaged_setting_costs_only_itself(string damaged)
    {
        using var game = new GameDriver();
        AppServices.DB.SetString(Constants.DBKeys.STORE_PURCHASES, damaged, flush: true);
        game.Restart();
        Assert.Equal(damaged, AppServices.DB.GetString(Constants.DBKeys.STORE_PURCHASES + "_unreadable", null));
    }

    [Fact]
    public void A_camp_whose_screens_cannot_be_shown_does_not_stay_behind_the_curtain()
    {
        using var game = new GameDriver(enterCamp: false);
        UIPanelGroupObject.Instance.panels = null!;

        game.RunUntil(() => Scene.Current.FindByName("StartErrorScreen") != null, "the reason");
        game.Run(1);

        Assert.Single(Scene.Current.RootObjects, item => item.Name == "StartErrorScreen");
    }

    [Theory]
    [InlineData("PlayerLevel", "value", -3)]
    [InlineData("Currency", "dict.gold", double.NaN)]
    public void Impossible_numbers_do_not_stop_the_game(string component, string field, double value)
    {
        using var game = new GameDriver();
        GameServices.Data.SaveAll();
        var saved = Newtonsoft.Json.Linq.JObject.Parse(GameServices.Data.DB.Get(DataService.PLAYER_DATA)!);
        saved[component]!.SelectToken(field)!.Replace(value);
        GameServices.Data.DB.Set(DataService.PLAYER_DATA, saved.ToString(), flush: true);

        game.Restart(crash: true);

        Assert.Equal(1, Player.playerLevel.value);
        Assert.True(double.IsFinite(Player.currency.dict["gold"]));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // as a virus scanner does on Windows
    public void A_save_that_another_program_holds_is_waited_for_and_never_given_up(bool wholeFile)
    {
        using var game = new GameDriver();
        var info = SqliteDatabaseInfo.FromName("brak_db");
        game.Restart(enterCamp: false);
        using (wholeFile ? new FileStream(info.dbPath, FileMode.Open, FileAccess.ReadWrite, FileShare.None) : Lock(info) as IDisposable)
        {
            game.RunUntil(() => Scene.Current.FindByName(PlainDialog.Name) != null, "the question what to do");
            Assert.Throws<InvalidOperationException>(() => game.Press("Begin a new game"));
        }
        game.Press("Try again");
        game.EnterCamp();
    }

    [Fact]
    public void A_write_protected_save_is_called_so()
    {
        using var game = new GameDriver();
        game.Restart(enterCamp: false);
        // A protected file does not stop the system's administrator, who may run this test. A folder does.
        var path = SqliteDatabaseInfo.FromName("brak_db").dbPath;
        File.Delete(path);
        File.SetAttributes(Directory.CreateDirectory(path).FullName, FileAttributes.ReadOnly | FileAttributes.Directory);
        game.RunUntil(() => Scene.Current.FindByName(PlainDialog.Name) != null, "the question what to do");
        Assert.Contains(Scene.Current.RootObjects.SelectMany(static root => root.GetAllInChildren<Label>()), static label => label.Text == "Write-protected");
        Directory.Delete(path);
        game.Press("Try again");
        game.EnterCamp();
    }

    [Fact]
    public void The_last_save_waits_for_a_program_that_holds_the_file()
    {
        using var game = new GameDriver();
        GameServices.Wallet.SetCurrency("gold", 4321);
        using var other = Lock(SqliteDatabaseInfo.FromName("brak_db"));
        var refusals = 0;
        Log.Written += Release;
        game.Restart();
        Log.Written -= Release;
        Assert.Equal(4321, GameServices.Wallet.GetCurrency("gold"));

        // After so many tries, and not after so much time: a busy machine may keep a clock waiting for longer than the game does.
        void Release(LogEntry entry)
        {
            if (entry.Exception is SqliteException && ++refusals == 3)
                other.Dispose();
        }
    }

    /// <summary>The game saves by itself, and before that is done the player has earned more and is gone.</summary>
    [Theory]
    [InlineData("closed")]
    [InlineData("minimised")]
    [InlineData("deleted")]
    public void A_slow_disk_neither_stops_the_game_nor_costs_anything(string how)
    {
        using var game = new GameDriver();
        var failures = 0;
        GameServices.Data.DB.WriteFailed += () => failures++;
        using (Lock(SqliteDatabaseInfo.FromName("brak_db")))
        {
            GameDriver.Contexts.player.autoSave.countdown = 0;
            game.Step();
            // A frame that waits for the disk would have given up.
            Assert.Equal((0, true), (failures, GameServices.Data.DB.HasUnwrittenChanges));
            GameServices.Wallet.SetCurrency("gold", 4321);
        }
        if (how == "deleted")
        {
            AppServices.DeleteDataFromDevice(static () => { });
            game.Run(1);
            Assert.Empty(Directory.GetFiles(game.DataFolder, "brak_db*"));
            return;
        }
        if (how == "minimised")
            game.Host.Pause(true);
        game.Restart(crash: how == "minimised");
        Assert.Equal(4321, GameServices.Wallet.GetCurrency("gold"));
    }

    [Fact]
    public void A_player_who_wants_to_be_forgotten_is()
    {
        using var game = new GameDriver();
        AppServices.DeleteDataFromDevice(static () => { });
        game.Run(61); // over an auto-save
        game.Host.Pause(true);
        game.Host.Quit();
        Assert.Empty(Directory.GetFiles(game.DataFolder, "*", SearchOption.AllDirectories));
    }

    private static SqliteConnection Lock(SqliteDatabaseInfo info)
    {
        var other = new SqliteConnection(SqliteUtilities.GetConnectionString(info));
        other.Open();
        // The lock lasts as long as its command: left to the garbage collector, that outlives the closed connection.
        using var command = new SqliteCommand("BEGIN EXCLUSIVE", other);
        command.ExecuteNonQuery();
        return other;
    }
}
