using System.Text;

namespace Quorvel.Framework;

/// <summary>
/// Requests as tasks, for code that lives off the main thread. A reply with an error status is a reply; only a request
/// that gets none fails its task.
/// </summary>
public interface IHttpAdapterAsync
{
    /// <summary>Replaces the headers that every request carries; null changes nothing.</summary>
    void SetDefaultRequestHeaders(IReadOnlyDictionary<string, string>? headers);

    Task<HttpResponseMessage> Get(string url);

    Task<HttpResponseMessage> Post(string url, byte[] payload, IReadOnlyDictionary<string, string>? headers = null);

    Task<HttpResponseMessage> Put(string url, byte[] payload, IReadOnlyDictionary<string, string>? headers = null);

    Task<HttpResponseMessage> Put(string url, string payload, string mediaType, IReadOnlyDictionary<string, string>? headers = null);

    Task<HttpResponseMessage> Send(HttpMethod method, string url, byte[]? payload = null, IReadOnlyDictionary<string, string>? headers = null);
}

public sealed class HttpAdapterAsyncImpl : IHttpAdapterAsync
{
    private static HttpClient client = null!;

    /// <summary>All adapters share one client, so the time-out given last holds for all of them.</summary>
    public HttpAdapterAsyncImpl(Backend backend, float timeoutSeconds) =>
        client = backend.CreateClient(TimeSpan.FromSeconds(timeoutSeconds));

    public void SetDefaultRequestHeaders(IReadOnlyDictionary<string, string>? headers)
    {
        if (headers == null)
            return;
        client.DefaultRequestHeaders.Clear();
        foreach (var (name, value) in headers)
            client.DefaultRequestHeaders.Add(name, value);
    }

    public Task<HttpResponseMessage> Get(string url) => Send(HttpMethod.Get, url, null, null);

    public Task<HttpResponseMessage> Post(string url, byte[] payload, IReadOnlyDictionary<string, string>? headers) =>
        Send(HttpMethod.Post, url, new ByteArrayContent(payload), null, headers);

    public Task<HttpResponseMessage> Put(string url, byte[] payload, IReadOnlyDictionary<string, string>? headers) =>
        Send(HttpMethod.Put, url, new ByteArrayContent(payload), null, headers);

    public Task<HttpResponseMessage> Put(string url, string payload, string mediaType, IReadOnlyDictionary<string, string>? headers) =>
        Send(HttpMethod.Put, url, new StringContent(payload, Encoding.UTF8, mediaType), null, headers);

    public Task<HttpResponseMessage> Send(HttpMethod method, string url, byte[]? payload, IReadOnlyDictionary<string, string>? headers) =>
        Send(method, url, payload == null ? null : new ByteArrayContent(payload), headers, null);

    private static async Task<HttpResponseMessage> Send(HttpMethod method, string url, HttpContent? content,
        IReadOnlyDictionary<string, string>? requestHeaders, IReadOnlyDictionary<string, string>? contentHeaders)
    {
        using var request = new HttpRequestMessage(method, HttpReply.Address(url)) { Content = content };
        foreach (var (name, value) in requestHeaders ?? new Dictionary<string, string>())
            request.Headers.Add(name, value);
        foreach (var (name, value) in contentHeaders ?? new Dictionary<string, string>())
            content!.Headers.Add(name, value);
        try
        {
            return await client.SendAsync(request).ConfigureAwait(false);
        }
        catch (Exception exception) when (exception is HttpRequestException or OperationCanceledException)
        {
            throw QVExceptionHelper.CreateException(QVCoreErrors.HTTP_ADAPTER_EXCEPTION, exception);
        }
    }
}
