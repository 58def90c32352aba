using System.Net;
using System.Text;
using Hollowmarch.Engine;
using Newtonsoft.Json;

namespace Quorvel.Framework;

/// <param name="Path">Below the service's own address, with its leading slash; empty for the address itself.</param>
/// <param name="Query">Without the question mark.</param>
public sealed record StandInRequest(string Method, string Path, string Query, string Body);

public sealed record StandInReply(int Status, string Body)
{
    public static StandInReply Ok(object body) => new(200, QVJson.Serialize(body));

    public static readonly StandInReply NotFound = Error(404, 10001, "Not found");

    public static StandInReply Error(int status, int errorCode, string errorMessage) =>
        new(status, QVJson.Serialize(new { status = "error", errorCode, errorMessage }));
}

/// <summary>
/// Answers for the maker's servers inside the game, so that it plays in full without any set-up. Each service is one
/// function from request to reply; what they remember and what may be set about them is the <see cref="State"/>.
/// </summary>
public sealed class StandInBackend
{
    /// <summary>A name that no real server can ever have.</summary>
    internal const string Host = "stand-in.invalid";

    internal const string Address = $"https://{Host}/";

    private const string FileName = "backend-state.json";

    private readonly string path;
    private readonly Dictionary<string, Func<StandInRequest, StandInReply>> services;

    public StandInBackend(string folder)
    {
        path = Path.Combine(folder, FileName);
        State = Load();
        services = new() { ["time"] = AnswerTime };
    }

    public StandInState State { get; }

    private StandInReply AnswerTime(StandInRequest request) =>
        StandInReply.Ok(new { status = "ok", responseTimestamp = TimeUtils.GetEpochTimestamp() + State.TimeOffset });

    /// <summary>Keeps the state for the next start.</summary>
    public void Save() =>
        AtomicFile.Write(path, Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(State, Formatting.Indented)));

    internal async Task<HttpResponseMessage> Send(HttpRequestMessage request, CancellationToken cancellation)
    {
        var address = request.RequestUri!.AbsolutePath;
        var end = address.IndexOf('/', 1);
        var service = end < 0 ? address[1..] : address[1..end];
        var body = request.Content == null ? "" : await request.Content.ReadAsStringAsync(cancellation).ConfigureAwait(false);
        var reply = State.Faults.GetValueOrDefault(service) switch
        {
            StandInFault.Refuses => StandInReply.Error(500, 10000, "Out of order"),
            StandInFault.Babbles => new StandInReply(200, "<html>?"),
            StandInFault.Hangs => await Never(cancellation).ConfigureAwait(false),
            StandInFault.Unreachable => throw new HttpRequestException("Connection refused"),
            _ when services.TryGetValue(service, out var answer) => answer(new StandInRequest(
                request.Method.Method, end < 0 ? "" : address[end..], request.RequestUri.Query.TrimStart('?'), body)),
            _ => StandInReply.NotFound,
        };
        return new HttpResponseMessage((HttpStatusCode)reply.Status) { Content = new StringContent(reply.Body, Encoding.UTF8, "application/json") };
    }

    private static async Task<StandInReply> Never(CancellationToken cancellation)
    {
        await Task.Delay(Timeout.Infinite, cancellation).ConfigureAwait(false);
        return StandInReply.NotFound;
    }

    private StandInState Load()
    {
        try
        {
            if (File.Exists(path) && QVJson.Deserialize<StandInState>(File.ReadAllText(path)) is { } state)
                return state;
        }
        catch (JsonException exception)
        {
            Log.Warning($"{FileName} cannot be read and starts anew: {exception.Message}");
        }
        return new StandInState();
    }
}
