using Hollowmarch.Engine;
using Microsoft.Data.Sqlite;
using Newtonsoft.Json.Linq;
using Xunit;

namespace Hollowmarch.Desktop.Tests;

/// <summary>The camp as the save database holds it.</summary>
internal sealed class SavedCamp
{
    private SavedCamp(string written, JObject stage)
    {
        Written = written;
        Objects = stage["objects"]!.Select(static record => (Cell(record["GridElement"]!["position"]!), (string)record["Id"]!["value"]!)).ToHashSet();
        ClearTiles = stage["unlockedTiles"]!.Select(static tile => Cell(tile["position"]!)).ToHashSet();
    }

    public string Written { get; }

    public HashSet<(Vector2Int Cell, string Id)> Objects { get; }

    /// <summary>The cells without fog.</summary>
    public HashSet<Vector2Int> ClearTiles { get; }

    public static SavedCamp Read(string folder)
    {
        using var database = new SqliteConnection($"Data Source={Path.Combine(folder, "brak_db.db")};Mode=ReadOnly;Pooling=False");
        database.Open();
        using var query = database.CreateCommand();
        query.CommandText = "SELECT writeDate, data FROM storage WHERE file = 'camp_3'";
        using var row = query.ExecuteReader();
        Assert.True(row.Read(), "The camp has not been saved");
        return new SavedCamp(row.GetString(0), JObject.Parse(row.GetString(1)));
    }

    private static Vector2Int Cell(JToken position) => new((int)position["x"]!, (int)position["y"]!);
}
