namespace Quorvel.Framework;

/// <summary>
/// Which servers answer the game: the file "backend.json" in the data path. Without it the stand-in answers everything.
/// </summary>
public sealed class BackendSettings
{
    public const string FileName = "backend.json";

    /// <summary>True: no request leaves the game and none is answered.</summary>
    public bool Offline { get; init; }

    /// <summary>The base address of each service that has a real server ("time", "https://time.example.com").</summary>
    public IReadOnlyDictionary<string, string> Hosts { get; init; } = new Dictionary<string, string>();

    public static BackendSettings Load(string folder)
    {
        var path = Path.Combine(folder, FileName);
        return File.Exists(path)
            ? QVJson.Deserialize<BackendSettings>(File.ReadAllText(path)) ?? new BackendSettings()
            : new BackendSettings();
    }
}
