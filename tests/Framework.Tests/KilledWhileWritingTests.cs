using Quorvel.Framework;
using Xunit;

namespace Hollowmarch.Framework.Tests;

public sealed class KilledWhileWritingTests
{
    private const string Written = "written ";
    private static readonly string[] Rows = ["a", "b", "c"];

    [Fact]
    public async Task What_was_saved_is_whole_the_old_state_or_the_new_one()
    {
        await Task.WhenAll(Enumerable.Range(0, 8).Select(static async writes =>
        {
            var folder = Directory.CreateTempSubdirectory("killed-").FullName;
            var saved = await WriteAndBeKilled(folder, 1 + writes * 2);
            lock (Rows)
                AssertWhole(folder, saved);
            Directory.Delete(folder, recursive: true);
        }));
    }

    /// <summary>The child. It is started by the test above and ends only by force.</summary>
    [Fact(Explicit = true)]
    public void Write_until_killed()
    {
        using var framework = new FrameworkHost(KilledChild.DataPath);
        FrameworkHost.Start();
        var store = ServiceLocator.Instance.GetService<IPersistencyService>();
        var database = OpenDatabase();
        for (var generation = 1; ; generation++)
        {
            var data = generation + new string('.', 50_000);
            database.ReplaceRowsInTable("storage", [.. Rows.Select(row => new[]
            {
                new SqliteField("file", SqliteFieldType.String, row),
                new SqliteField("data", SqliteFieldType.String, data),
            })]);
            store.SetInt("generation", generation);
            store.SetString("data", data, flush: true);
            Console.WriteLine($"{Written}{generation}");
        }
    }

    private static SqliteDatabase OpenDatabase() => new(new SqliteSchema("save",
        new SqliteTable("storage", "file", SqliteFieldType.String).AddField("data", SqliteFieldType.String)));

    /// <returns>The last state that the child reported as saved.</returns>
    private static async Task<int> WriteAndBeKilled(string folder, int writes)
    {
        var saved = 0;
        await KilledChild.Run(nameof(Write_until_killed), folder, line =>
        {
            if (line.StartsWith(Written))
                saved = int.Parse(line[Written.Length..]);
            return saved >= writes;
        });
        return saved;
    }

    private static void AssertWhole(string folder, int saved)
    {
        using var framework = new FrameworkHost(folder);
        FrameworkHost.Start();
        var store = ServiceLocator.Instance.GetService<IPersistencyService>();
        var generation = store.GetInt("generation", 0);
        Assert.True(generation >= saved);
        Assert.Equal(generation, GenerationOf(store.GetString("data", "")));

        var database = OpenDatabase();
        var rows = database.QueryTable(new SqliteQuery("storage"))!.rows;
        Assert.Equal(Rows.Length, rows.Count);
        Assert.True(Assert.Single(rows.Select(static row => GenerationOf(row["data"])).Distinct()) >= saved);
        database.CloseConnectionImmediately();
    }

    private static int GenerationOf(object? data) => int.Parse(((string)data!).TrimEnd('.'));
}
