using System.Text;

namespace Quorvel.Framework;

/// <summary>One request as its routine sees it.</summary>
public sealed record RequestData(HttpMethod Method, string Url, byte[]? Body, HttpResponseHandler? Callback)
{
    public IReadOnlyDictionary<string, string>? Headers { get; init; }

    public bool BinaryResponse { get; init; }

    public bool IgnoreResponseHeaders { get; init; }

    /// <summary>Seconds.</summary>
    public float Timeout { get; init; }
}

/// <summary>What goes back to the caller.</summary>
public sealed record ResponseData(string Body, HttpError ErrorType, byte[]? RawBody, string? ErrorMessage,
    IReadOnlyDictionary<string, string>? Headers)
{
    public static ResponseData TimeoutResponse() =>
        new(nameof(HttpError.Timeout), HttpError.Timeout, null, nameof(HttpError.Timeout), null);
}

/// <summary>
/// Runs each request as a routine that looks for the answer once a frame. The heirs differ in how long they wait and
/// in where they put the texts of an error.
/// </summary>
public abstract class HttpAdapterBaseImpl(ICoroutineController i_coroutineController, float timeoutValue, HttpClient client)
    : IHttpAdapter
{
    protected HttpClient Client => client;

    public void Get(string i_url, HttpResponseHandler? i_callback, bool i_onlyBytes, bool i_includeHTTPHeadersInCallback,
        IReadOnlyDictionary<string, string>? headers) =>
        Start(new RequestData(HttpMethod.Get, i_url, null, i_callback) { BinaryResponse = i_onlyBytes },
            i_includeHTTPHeadersInCallback, headers);

    public void Post(string i_url, byte[] i_payload, HttpResponseHandler? i_callback, bool i_includeHTTPHeadersInCallback,
        IReadOnlyDictionary<string, string>? i_headers) =>
        Start(new RequestData(HttpMethod.Post, i_url, i_payload, i_callback), i_includeHTTPHeadersInCallback, i_headers);

    public void Post(string i_url, string? i_payloadStr, HttpResponseHandler? i_callback, bool i_includeHTTPHeadersInCallback,
        IReadOnlyDictionary<string, string>? i_headers)
    {
        if (!string.IsNullOrEmpty(i_payloadStr))
            Post(i_url, Encoding.UTF8.GetBytes(i_payloadStr), i_callback, i_includeHTTPHeadersInCallback, i_headers);
    }

    public void Put(string i_url, byte[] i_payload, HttpResponseHandler? i_callback, bool i_includeHTTPHeadersInCallback,
        IReadOnlyDictionary<string, string>? i_headers) =>
        Start(new RequestData(HttpMethod.Put, i_url, i_payload, i_callback), i_includeHTTPHeadersInCallback, i_headers);

    public void Put(string i_url, string? i_payloadStr, HttpResponseHandler? i_callback, bool i_includeHTTPHeadersInCallback,
        IReadOnlyDictionary<string, string>? i_headers)
    {
        if (!string.IsNullOrEmpty(i_payloadStr))
            Put(i_url, Encoding.UTF8.GetBytes(i_payloadStr), i_callback, i_includeHTTPHeadersInCallback, i_headers);
    }

    /// <summary>The routine that sends the request, waits and hands over one response.</summary>
    protected abstract IEnumerator<Wait?> ProcessRequest(RequestData request);

    protected static void ProcessResponse(RequestData request, ResponseData response) =>
        request.Callback?.Invoke(
            request.BinaryResponse ? "" : response.Body,
            response.ErrorType,
            response.RawBody,
            response.ErrorMessage,
            request.IgnoreResponseHeaders ? null : response.Headers);

    /// <summary>Waits whole seconds of real time. In an error the transport's text comes first and the server's body second.</summary>
    /// <param name="unreachable">What a request that fails below HTTP is for the caller.</param>
    protected IEnumerator<Wait?> ProcessWebRequest(RequestData request, HttpError unreachable)
    {
        using var hangUp = new CancellationTokenSource();
        var reply = HttpReply.Failed(HttpError.Network, "Request timeout");
        try
        {
            var asked = HttpReply.Fetch(client, request, hangUp.Token);
            var end = Time.UnscaledNow + MathF.Ceiling(request.Timeout);
            yield return Wait.Until(() => asked.IsCompleted || Time.UnscaledNow > end);
            if (asked.IsCompleted)
                reply = asked.Result;
        }
        finally
        {
            // Nobody hears its answer any more, and the next request must not find it still on its way.
            hangUp.Cancel();
        }
        // Whoever wants only bytes still reads what went wrong.
        if (reply.ErrorText != null)
            request = request with { BinaryResponse = false };
        ProcessResponse(request, reply.ErrorText is { } text
            ? new ResponseData(text, reply.Error == HttpError.Network ? unreachable : reply.Error, reply.Bytes, reply.Text, reply.Headers)
            : new ResponseData(reply.Text, HttpError.None, reply.Bytes, null, reply.Headers));
    }

    private void Start(RequestData request, bool withHeaders, IReadOnlyDictionary<string, string>? headers) =>
        i_coroutineController.Start(ProcessRequest(request with
        {
            Headers = headers,
            IgnoreResponseHeaders = !withHeaders,
            Timeout = timeoutValue,
        }));
}
