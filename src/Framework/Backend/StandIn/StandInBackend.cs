using System.Net;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quorvel.Framework;

/// <param name="Path">Below the service's own address, with its leading slash; empty for the address itself.</param>
/// <param name="Query">Without the question mark.</param>
public sealed record StandInRequest(string Method, string Path, string Query, string Body);

public sealed record StandInReply(int Status, string Body)
{
    /// <summary>In place of the body: a file that is no text.</summary>
    public byte[]? Bytes { get; init; }

    public static StandInReply Ok(object body) => new(200, QVJson.Serialize(body));

    public static readonly StandInReply NotFound = Error(404, 10001, "Not found");

    public static StandInReply Error(int status, int errorCode, string errorMessage) =>
        new(status, QVJson.Serialize(new { status = "error", errorCode, errorMessage }));
}

/// <summary>
/// Answers for the maker's servers inside the game, so that it plays in full without any set-up: one
/// <see cref="StandInService"/> for each server, and a file with what they remember, which one may edit by hand.
/// </summary>
public sealed class StandInBackend
{
    public const string FileName = "backend-state.json";

    /// <summary>The copy of their data that a player has asked for.</summary>
    public const string CopyFileName = "backend-your-data.json";

    /// <summary>A name that no real server can ever have.</summary>
    internal const string Host = "stand-in.invalid";

    internal const string Address = $"https://{Host}/";

    private static readonly JsonSerializerSettings Memory = new(QVJson.Settings)
    {
        Formatting = Formatting.Indented,
        ObjectCreationHandling = ObjectCreationHandling.Replace,
    };

    private readonly string path;
    private readonly string copyPath;
    private readonly StandInService[] services;
    private string? saved;
    private bool isForgotten;

    public StandInBackend(string folder)
    {
        path = Path.Combine(folder, FileName);
        copyPath = Path.Combine(folder, CopyFileName);
        Secrets = new Secrets(folder);
        services =
        [
            new StandInTime(),
            new StandInLocation(),
            new StandInAbTests(),
            new StandInSocial(),
            new StandInCollector(folder),
            new StandInRisk(Secrets),
            new StandInCompliance(this),
        ];
        Load();
    }

    /// <summary>What the game and its servers both know.</summary>
    public Secrets Secrets { get; }

    public T Get<T>() where T : StandInService => services.OfType<T>().Single();

    /// <summary>Keeps what the services remember for the next start. A disk that refuses is logged; the next call tries again.</summary>
    public void Save()
    {
        lock (services)
        {
            var text = WriteMemory();
            if (isForgotten || text == saved)
                return;
            try
            {
                AtomicFile.Write(path, Encoding.UTF8.GetBytes(text));
                saved = text;
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                Log.Warning($"{FileName} cannot be written: {exception.Message}");
            }
        }
    }

    /// <summary>Deletes what the services remember; for the rest of the run nothing of it is written again.</summary>
    public void Forget()
    {
        lock (services)
        {
            isForgotten = true;
            ForgetPlayer();
            File.Delete(path);
        }
    }

    /// <summary>Writes down for the player all that the services know of them.</summary>
    internal void Export()
    {
        var known = JObject.Parse(WriteMemory());
        foreach (var service in services.Where(static service => service.Records.Count > 0))
            known[service.Name]!["Records"] = JArray.FromObject(service.Records);
        AtomicFile.Write(copyPath, Encoding.UTF8.GetBytes(known.ToString()));
    }

    /// <summary>The player's wish to be forgotten concerns every server.</summary>
    internal void ForgetPlayer()
    {
        foreach (var service in services)
            service.Forget();
        File.Delete(copyPath);
    }

    internal async Task<HttpResponseMessage> Send(HttpRequestMessage request, CancellationToken cancellation)
    {
        var address = request.RequestUri!.AbsolutePath;
        var end = address.IndexOf('/', 1);
        var name = end < 0 ? address[1..] : address[1..end];
        var body = request.Content == null ? "" : await request.Content.ReadAsStringAsync(cancellation).ConfigureAwait(false);
        var asked = new StandInRequest(request.Method.Method, end < 0 ? "" : address[end..], request.RequestUri.Query.TrimStart('?'), body);
        var reply = Array.Find(services, service => service.Name == name) is { } service
            ? Answer(service, asked) ?? await Never(cancellation).ConfigureAwait(false)
            : StandInReply.NotFound;
        return new HttpResponseMessage((HttpStatusCode)reply.Status)
        {
            Content = reply.Bytes is { } bytes ? new ByteArrayContent(bytes) : new StringContent(reply.Body, Encoding.UTF8, "application/json"),
        };
    }

    /// <returns>Nothing from a service that hangs.</returns>
    private StandInReply? Answer(StandInService service, StandInRequest request)
    {
        lock (services)
        {
            if (isForgotten)
                return StandInReply.NotFound;
            switch (service.TakeFault(request.Path))
            {
                case StandInFault.Refuses:
                    return StandInReply.Error(500, 10000, "Out of order");
                case StandInFault.Babbles:
                    return new StandInReply(200, "<html>?");
                case StandInFault.Hangs:
                    return null;
                case StandInFault.Unreachable:
                    throw new HttpRequestException("Connection refused");
            }
            var reply = service.Answer(request);
            Save();
            return reply;
        }
    }

    private static async Task<StandInReply> Never(CancellationToken cancellation)
    {
        await Task.Delay(Timeout.Infinite, cancellation).ConfigureAwait(false);
        return StandInReply.NotFound;
    }

    private string WriteMemory() => JsonConvert.SerializeObject(services.ToDictionary(static service => service.Name), Memory);

    private void Load()
    {
        saved = WriteMemory();
        if (!File.Exists(path))
            return;
        try
        {
            var memories = QVJson.Parse(File.ReadAllText(path));
            foreach (var service in services)
            {
                if (memories[service.Name] is JObject memory)
                    JsonConvert.PopulateObject(memory.ToString(), service, Memory);
            }
        }
        catch (Exception exception) when (exception is JsonException or IOException or UnauthorizedAccessException)
        {
            AtomicFile.SetAside(path, exception.Message);
        }
    }
}
