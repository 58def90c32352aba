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

    Task<HttpResponseMessage> Get(string i_url);

    Task<HttpResponseMessage> Post(string i_url, byte[] i_payload, IReadOnlyDictionary<string, string>? i_headers = null);

    Task<HttpResponseMessage> Put(string i_url, byte[] i_payload, IReadOnlyDictionary<string, string>? i_headers = null);

    Task<HttpResponseMessage> Put(string i_url, string i_payload, string i_mediaType, IReadOnlyDictionary<string, string>? i_headers = null);

    Task<HttpResponseMessage> Send(HttpMethod i_method, string i_url, byte[]? i_payload = null, IReadOnlyDictionary<string, string>? i_headers = null);
}

public sealed class HttpAdapterAsyncImpl : IHttpAdapterAsync
{
    private static HttpClient client = null!;

    /// <summary>All adapters share one client, so the time-out given last holds for all of them.</summary>
    public HttpAdapterAsyncImpl(Backend backend, float i_timeoutSeconds) =>
        client = backend.CreateClient(TimeSpan.FromSeconds(i_timeoutSeconds));

    public void SetDefaultRequestHeaders(IReadOnlyDictionary<string, string>? i_headers)
    {
        if (i_headers == null)
            return;
        client.DefaultRequestHeaders.Clear();
        foreach (var (name, value) in i_headers)
            client.DefaultRequestHeaders.Add(name, value);
    }

    public Task<HttpResponseMessage> Get(string i_url) => Send(HttpMethod.Get, i_url, null, null);

    public Task<HttpResponseMessage> Post(string i_url, byte[] i_payload, IReadOnlyDictionary<string, string>? i_headers) =>
        Send(HttpMethod.Post, i_url, new ByteArrayContent(i_payload), null, i_headers);

    public Task<HttpResponseMessage> Put(string i_url, byte[] i_payload, IReadOnlyDictionary<string, string>? i_headers) =>
        Send(HttpMethod.Put, i_url, new ByteArrayContent(i_payload), null, i_headers);

    public async Task<HttpResponseMessage> Put(string i_url, string i_payload, string i_mediaType, IReadOnlyDictionary<string, string>? i_headers) =>
        await Send(HttpMethod.Put, i_url, new StringContent(i_payload, Encoding.UTF8, i_mediaType), null, i_headers).ConfigureAwait(false);

    public Task<HttpResponseMessage> Send(HttpMethod i_method, string i_url, byte[]? i_payload, IReadOnlyDictionary<string, string>? i_headers) =>
        Send(i_method, i_url, i_payload == null ? null : new ByteArrayContent(i_payload), i_headers, null);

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
