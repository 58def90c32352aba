/*
 * Covers the ways in which the framework stores data: PersistencyService over the engine's
 * Preferences, the SQLite database with its rows, and the two preference adapters. Most tests
 * write through one object and read through a new one, so that only what was really stored can be
 * found. Others check failing writes, a file locked by somebody else, the deletion of a player's
 * data and a second storage that runs along on trial. Database calls report a failed write as -1
 * and do not throw, so the tests look at the returned number of rows.
 */
using System.Diagnostics;
using Hollowmarch.Engine;
using Microsoft.Data.Sqlite;
using Quorvel.Framework;
using Xunit;

namespace Hollowmarch.Framework.Tests;

public sealed class StorageTests : IDisposable
{
    /// <summary>
    /// "file" is the key of a row. "data" may not be null, which the test of failing batches relies
    /// on, whereas "size" may.
    /// </summary>
    private static readonly SqliteTable Table = new SqliteTable("storage", "file", SqliteFieldType.String)
        .AddField("data", SqliteFieldType.String)
        .AddField("size", SqliteFieldType.Int, isNullable: true);

    private readonly FrameworkHost framework = new();

    public void Dispose() => framework.Dispose();

    [Fact]
    public void Values_survive_a_restart_and_a_damaged_one_is_left_out()
    {
        var store = Restart();
        store.SetInt("count", 3);
        store.SetLong("long", long.MaxValue);
        store.SetFloat("float", 0.5f);
        store.SetBool("on", true);
        store.SetString("text", "schön");
        // The text contains the mark "#T#" and the name of a type, which is what makes it
        // unreadable after the restart.
        store.SetString("damaged", "rm -rf#T#System.Diagnostics.Process#T#System");
        // Only the long and the two texts are in this list, joined by "||"; the int, the float and
        // the bool are not.
        Assert.Equal("long||text||damaged", Preferences.GetString("database_string_Keys"));

        store = Restart();

        Assert.Equal((3, long.MaxValue, 0.5f, true, "schön"),
            (store.GetInt("count", 0), store.GetLong("long", 0), store.GetFloat("float", 0), store.GetBool("on", false), store.GetString("text", null)));
        // The damaged value is left out when reading, so the default is returned, but its entry in
        // the preferences is not deleted.
        Assert.Equal("default", store.GetString("damaged", "default"));
        Assert.True(Preferences.Has("damaged"));
    }

    [Fact]
    public void The_first_type_of_a_key_counts_and_removing_forgets_all()
    {
        var store = Restart();
        store.SetString("k", "text");
        store.SetInt("k", 5);
        // The later SetInt takes the key over: the number is found and the text is gone.
        Assert.Equal((5, "default"), (store.GetInt("k", 0), store.GetString("k", "default")));
        store.Remove("k");
        Assert.False(store.HasKey("k"));
        // Asking a new service shows that neither the number nor the earlier text has stayed in
        // the preferences.
        Assert.Equal("default", Restart().GetString("k", "default"));
    }

    [Fact]
    public void Rows_are_written_all_or_none_and_values_are_never_sql()
    {
        var database = new SqliteDatabase(new SqliteSchema("save", Table));
        // Would end the statement and drop the table if values were pasted into the SQL. It is
        // used as key and as data.
        const string quote = "'); DROP TABLE storage; --";
        Assert.Equal(2, database.ReplaceRowsInTable("storage", [Row("a", "old", 1), Row(quote, quote)]));

        // Row "b" has no data, which the table forbids, so the whole batch is undone: "a" keeps
        // "old" and 1, and "c" does not appear.
        Assert.Equal(-1, database.ReplaceRowsInTable("storage", [Row("a", "new", 2), Row("b", null), Row("c", "new")]));

        // In descending order "a" comes before the text that starts with an apostrophe. The size
        // was written as an int and is read as a long.
        var rows = database.QueryTable(new SqliteQuery("storage") { orderByFieldName = "file", orderType = SqliteOrderType.Descending })!.rows;
        Assert.Equal([("a", "old", 1L), (quote, quote, null)], rows.Select(static row => (row["file"], row["data"], row["size"])));
        Assert.Equal((1, 0), (database.DeleteRowInTable("storage", Key(quote)), database.DeleteRowInTable("storage", Key("nobody"))));
        // Names of tables and files cannot be passed as values, so unfitting ones are refused with
        // an exception before anything is done.
        Assert.Throws<ArgumentException>(() => database.ReplaceRowInTable("storage; DROP TABLE storage", Row("a", "b")));
        Assert.Throws<ArgumentException>(static () => SqliteDatabaseInfo.FromName("../elsewhere"));
    }

    [Fact]
    public void Deleting_the_players_data_lets_go_of_every_file_and_leaves_none_that_holds_any()
    {
        // The log, the store, the database and the error reports all have files in use when the
        // deletion comes, and the name is written through all of them.
        using var log = LogFile.Open(App.PersistentDataPath);
        var store = Restart();
        store.SetString("name", "Petronella", flush: true);
        var database = new SqliteDatabase(new SqliteSchema("save", Table));
        database.ReplaceRowInTable("storage", Row("player", "Petronella"));
        Log.Info("Petronella has logged in");
        ErrorReporting.RecordException("Petronella", "has a fault");
        // A file that no open database knows; only the pattern "save*" reaches it.
        File.WriteAllText(Path.Combine(App.PersistentDataPath, "save_20260101.db"), "Petronella");
        var foreign = Path.Combine(App.PersistentDataPath, "holiday.txt");
        File.WriteAllText(foreign, "");

        Assert.True(DeviceData.Delete("save*"));
        // Reporting goes on after the deletion and must not bring the earlier report back.
        ErrorReporting.RecordException("Somebody", "has another fault");

        Assert.True(File.Exists(foreign));

        // The database object from before the deletion refuses to write, so it cannot create the
        // file again with the player's data.
        Assert.Equal(-1, database.ReplaceRowInTable("storage", Row("player", "Petronella")));
        // Reads whatever is left instead of expecting an empty folder, since new files without the
        // name are allowed. On Linux the open handles are checked as well: the link of a deleted
        // file that is still open ends with "(deleted)".
        Assert.DoesNotContain(Directory.GetFiles(App.PersistentDataPath, "*", SearchOption.AllDirectories),
            static file => File.ReadAllText(file).Contains("Petronella"));
        // Systems that refuse to delete open files would have kept these.
        if (OperatingSystem.IsLinux())
            Assert.DoesNotContain(Directory.GetFiles("/proc/self/fd"), static handle => new FileInfo(handle).LinkTarget is { } target
                && target.StartsWith(App.PersistentDataPath) && target.EndsWith("(deleted)"));
    }

    [Fact]
    public void A_log_that_resists_is_no_success_at_the_second_try_either()
    {
        using var log = LogFile.Open(App.PersistentDataPath);
        // A folder in the place of the old log cannot be deleted like a file, which makes the
        // deletion fail on all systems.
        var obstacle = Directory.CreateDirectory(Path.Combine(App.PersistentDataPath, "log-previous.txt"));
        Assert.False(DeviceData.Delete());
        // The first try has already removed the rest, yet the result must stay false until the
        // obstacle is gone.
        Assert.False(DeviceData.Delete());
        obstacle.Delete();
        Assert.True(DeviceData.Delete());
    }

    [Fact]
    public void Whoever_opens_a_file_finds_what_was_still_being_written()
    {
        var database = new SqliteDatabase(new SqliteSchema("save", Table));
        database.InTransactionAside(() =>
        {
            // Keeps the write unfinished while the second database is opened below; without
            // waiting for it, that one would find no row.
            Thread.Sleep(100);
            return database.ReplaceRowInTable("storage", Row("a", "b")) == 1;
        });
        Assert.Single(new SqliteDatabase(new SqliteSchema("save", Table)).QueryTable(new SqliteQuery("storage"))!.rows);
    }

    [Fact]
    public void A_file_that_another_program_holds_costs_a_second_and_not_half_a_minute()
    {
        var database = new SqliteDatabase(new SqliteSchema("save", Table));
        using var other = new SqliteConnection(SqliteUtilities.GetConnectionString(SqliteDatabaseInfo.FromName("save")));
        other.Open();
        // BeginTransaction takes the write lock at once, so the database cannot write while this
        // is open.
        using var held = other.BeginTransaction();

        var start = Stopwatch.GetTimestamp();
        Assert.Equal(-1, database.ReplaceRowInTable("storage", Row("a", "b")));
        // The SQLite library tries for 30 seconds by default, so a limit of 20 tells the shorter
        // wait from it.
        Assert.InRange(Stopwatch.GetElapsedTime(start).TotalSeconds, 0, 20); // a busy machine may take long, but not so long
    }

    [Theory]
    [InlineData("stage", "file", SqliteFieldType.String, "table stage not found in database save")]
    [InlineData("storage", "fiel", SqliteFieldType.String, "field fiel not found")]
    [InlineData("storage", "file", SqliteFieldType.Int, "type Int for field file in table storage does not match expected type String")]
    public void A_row_that_does_not_fit_its_table_is_refused_when_asked_for(string table, string column, SqliteFieldType type, string message)
    {
        var database = new SqliteDatabase(new SqliteSchema("save", Table));
        // The switch is static and would stay on for other tests, hence the finally.
        SqliteDatabase.EnableSchemaValidation = true;
        try
        {
            Assert.Equal(-1, database.ReplaceRowInTable(table, [new(column, type, "a"), new("data", SqliteFieldType.String, "b")]));
            // The checks hold for deleting too, and a fitting row still goes through with them
            // switched on.
            Assert.Equal(-1, database.DeleteRowInTable(table, new(column, type, "a")));
            Assert.Equal(1, database.ReplaceRowInTable("storage", Row("a", "b")));
        }
        finally
        {
            SqliteDatabase.EnableSchemaValidation = false;
        }
        // Compares only the end of the line, as the log may put something before the message.
        Assert.Contains(framework.Lines, line => line.EndsWith(message));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Two_stores_share_the_preferences_by_their_prefixes(bool onlyUseStrings)
    {
        var one = new PreferencesAdapter(onlyUseStrings, "one_");
        one.SetInt("n", 5);
        one.SetFloat("f", 0.5f);
        one.SetBool("on", true);
        one.SetLong("l", long.MaxValue);
        // A new adapter has to find the values in the preferences, whether they were stored by
        // their types or as strings.
        one = new PreferencesAdapter(onlyUseStrings, "one_");

        Assert.Equal((5, 0.5f, true, long.MaxValue), (one.GetInt("n", 0), one.GetFloat("f", 0), one.GetBool("on", false), one.GetLong("l", 0)));
        Assert.Equal(4, one.GetKeys().Length);
        // The adapter without a prefix lists none of the four keys, although both use the same
        // preferences.
        Assert.Empty(new PreferencesAdapter().GetKeys());
        // A date is no type that the adapter can store, and it says so instead of writing
        // something else.
        Assert.Throws<InvalidOperationException>(() => one["date"] = DateTime.Now);
    }

    [Fact]
    public void The_database_keeps_values_by_their_types_and_reads_texts_as_others()
    {
        var adapter = new SqlitePrefsAdapter("p_");
        adapter.SetInt("a", 5);
        adapter.SetString("n", "12");
        adapter.SetBool("b", true);
        adapter.SetFloat("f", 1.5f);
        adapter.SetLong("l", long.MaxValue);
        adapter.SetString("it's", null);
        adapter = new SqlitePrefsAdapter("p_");

        // The text "12" can be read as the number 12, but the number 5 is not given out as a text.
        // long.MaxValue does not fit into an int, so the default 7 is returned.
        Assert.Equal((5, "d", 12, true, 1.5f, long.MaxValue, 7), (adapter.GetInt("a", 0), adapter.GetString("a", "d"), adapter.GetInt("n", 0),
            adapter.GetBool("b", false), adapter.GetFloat("f", 0), adapter.GetLong("l", 0), adapter.GetInt("l", 7)));
        // Read without a type, a bool is the number 1. A null text is stored as such, so its key
        // exists.
        Assert.Equal((1, null, true), (adapter["b"], adapter["it's"], adapter.HasKey("it's")));
        // The keys come back without the prefix "p_".
        Assert.Equal(["a", "b", "f", "it's", "l", "n"], adapter.GetKeys().Order(StringComparer.Ordinal));
        adapter.Remove("a");
        Assert.False(adapter.HasKey("a"));

        var next = new SqlitePrefsAdapter("q_");
        next.MigrateFrom(adapter, force: false);
        next.SetInt("n", 1);
        // Without force, a key that already exists is kept: the 1 is not replaced by the 12 of the
        // other adapter.
        next.MigrateFrom(adapter, force: false);
        Assert.Equal(1, next.GetInt("n", 0));
    }

    [Theory]
    [InlineData(2, "2")]
    [InlineData(null, "NULL")]
    public void A_storage_on_trial_gets_every_write_and_its_first_difference_is_reported(int? changed, string told)
    {
        // Has to be set before the start, where the store and its second storage are put together.
        ContextBuilder.Create().BeginContext("ctx/coreapp").PutData("skipusingdatabasefutureadapters", "false");
        FrameworkHost.Start();
        var store = ServiceLocator.Instance.GetService<IPersistencyService>();
        var reports = new List<IReadOnlyDictionary<string, object?>?>();
        EventDispatcher.AddEventListener("adapter_failure_event", (_, payload) => reports.Add(payload));

        store.SetInt("k", 1);
        Assert.Equal(1, store.GetInt("k", 0));
        Assert.Empty(reports);
        // Has the same empty prefix as the storage on trial, so it changes that one's data behind
        // the store's back.
        var other = new SqlitePrefsAdapter("");
        if (changed is { } value)
            other.SetInt("k", value);
        else
            other.Remove("k");
        // The value of the first storage counts despite the difference. Both reads meet it, but
        // only one report follows.
        Assert.Equal((1, 1), (store.GetInt("k", 0), store.GetInt("k", 0)));

        var report = Assert.Single(reports)!;
        // "actual_data" is what the store returns and "data" what the storage on trial holds, with
        // "NULL" for a missing value.
        Assert.Equal(("Sqlite", "k", "1", told), (report["adapter"], report["storage_key"], report["actual_data"], report["data"]));
    }

    [Fact]
    public void A_key_that_changes_its_type_is_a_fault_in_the_code()
    {
        // The key is known to hold a Boolean, so writing an int to it is logged.
        Restart().SetInt("music_muted", 1);
        Assert.Contains(framework.Lines, static line => line.Contains("\"music_muted\" holds values of type Boolean"));
    }

    private static SqliteField Key(string file) => new("file", SqliteFieldType.String, file);

    /// <summary>
    /// Leaving out the size stores null in that column.
    /// </summary>
    private static SqliteField[] Row(string file, string? data, int? size = null) =>
        [Key(file), new("data", SqliteFieldType.String, data), new("size", SqliteFieldType.Int, size)];

    /// <summary>
    /// Plays a new start within the process: locator and service are new, while the engine's
    /// Preferences stay, so the values can only come from there.
    /// </summary>
    private static PersistencyService Restart()
    {
        ServiceLocator.Reset();
        var service = new PersistencyService(new PreferencesAdapter());
        ServiceLocator.Instance.LoadServices(new() { [typeof(IPersistencyService)] = service });
        return service;
    }
}
