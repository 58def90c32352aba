using Newtonsoft.Json;

namespace Quorvel.Framework;

/// <summary>
/// The servers as the services see them: an address for each service and the one HTTP client that all of them share.
/// </summary>
public sealed class Backend
{
    private static Backend? current;

    private readonly BackendSettings settings;
    private readonly Exchange exchange;

    public Backend(BackendSettings settings, StandInBackend standIn)
    {
        this.settings = settings;
        StandIn = standIn;
        exchange = new Exchange(settings.Offline, standIn);
        Client = CreateClient(TimeSpan.FromSeconds(100));
    }

    /// <summary>The backend of the running program.</summary>
    public static Backend Current => current ??= Open(App.PersistentDataPath);

    /// <summary>Opens the backend that the files in the player's data folder describe.</summary>
    public static Backend Open(string folder)
    {
        try
        {
            return new Backend(BackendSettings.Load(folder), new StandInBackend(folder));
        }
        catch (Exception exception) when (exception is JsonException or InvalidDataException or IOException or UnauthorizedAccessException)
        {
            // Guessing here could send a player's data to the wrong server.
            Log.Error($"{BackendSettings.FileName} cannot be read, so the game stays offline: {exception.Message}");
            return new Backend(new BackendSettings { Offline = true }, new StandInBackend(folder));
        }
    }

    public HttpClient Client { get; }

    public StandInBackend StandIn { get; }

    public Secrets Secrets => StandIn.Secrets;

    /// <summary>How the servers are reached. The stand-in needs no network, and nobody has to ask the system for one, which takes long.</summary>
    public NetworkState Network => settings switch
    {
        { Offline: true } => NetworkState.None,
        { Hosts.Count: 0 } => NetworkState.Local,
        _ => App.Network,
    };

    /// <summary>Another client over the same connections, for callers that wait by their own measure.</summary>
    public HttpClient CreateClient(TimeSpan timeout) => new(exchange, disposeHandler: false) { Timeout = timeout };

    internal static void Reset() => current = null;

    /// <summary>The base address of a service: its configured server, else the stand-in.</summary>
    public string AddressOf(string service) =>
        settings.Hosts.TryGetValue(service, out var address) ? address.TrimEnd('/') : StandInBackend.Address + service;

    /// <summary>Whether a real server answers for the service.</summary>
    public bool HasServer(string service) => settings.Hosts.ContainsKey(service);

    /// <summary>Deletes what the stand-in remembers, and the keys. Those that are shared with real servers stay, as nobody could make them again.</summary>
    public void Forget()
    {
        StandIn.Forget();
        Secrets.Forget(keepsShared: settings.Hosts.Count > 0);
    }

    /// <summary>Shows one of the maker's pages in the browser ("/privacy/policy"): from the server "pages", else the game's own copy.</summary>
    /// <param name="onFailed">Hears when nothing opens; the log names the address then.</param>
    public void OpenPage(string path, Action? onFailed = null)
    {
        if (HasServer("pages"))
            App.OpenUrl(AddressOf("pages") + path, onFailed);
        else
            App.OpenPage(path, onFailed);
    }

    /// <summary>Takes every request to the stand-in or to the network, which is set up only when somebody needs it.</summary>
    private sealed class Exchange(bool offline, StandInBackend standIn) : HttpMessageHandler
    {
        /// <summary>Follows no server to another one, which the player has not named, and keeps no cookies.</summary>
        private readonly Lazy<HttpMessageInvoker> network =
            new(() => new HttpMessageInvoker(new SocketsHttpHandler { AllowAutoRedirect = false, UseCookies = false }));

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
        {
            if (offline)
                throw new HttpRequestException("The game is offline");
            return request.RequestUri!.Host == StandInBackend.Host
                ? standIn.Send(request, cancellation)
                : network.Value.SendAsync(request, cancellation);
        }
    }
}
