using Newtonsoft.Json;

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
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public IReadOnlyDictionary<string, string> Hosts { get; init; } = new Dictionary<string, string>();

    public static BackendSettings Load(string folder)
    {
        var path = Path.Combine(folder, FileName);
        if (!File.Exists(path) || QVJson.Deserialize<BackendSettings>(File.ReadAllText(path)) is not { } settings)
            return new BackendSettings();
        foreach (var (service, address) in settings.Hosts)
        {
            if (!IsSafe(address))
                throw new InvalidDataException($"the address of \"{service}\" must begin with https: {address}");
        }
        return settings;
    }

    /// <summary>Nobody on the way may read or change what the game and its servers say; on this very machine nobody is on the way.</summary>
    private static bool IsSafe(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && (uri.Scheme == Uri.UriSchemeHttps || uri.Scheme == Uri.UriSchemeHttp && uri.IsLoopback);
}
