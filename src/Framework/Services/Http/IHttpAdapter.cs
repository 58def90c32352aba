namespace Quorvel.Framework;

/// <summary>How a request ended.</summary>
public enum HttpError
{
    None = 0,

    /// <summary>The server answered with an error status, or the request could not be sent as it is.</summary>
    Client = 1,

    /// <summary>The adapter gave up waiting.</summary>
    Timeout = 2,

    /// <summary>The request failed below HTTP: no connection, no such host.</summary>
    Network = 3,
}

/// <summary>Receives the one answer to a request, on the main thread and never in the frame of the request.</summary>
public delegate void HttpResponseHandler(
    string responseAsText,
    HttpError error,
    byte[]? responseAsBytes,
    string? errorPayload,
    IReadOnlyDictionary<string, string>? responseHttpHeader);

/// <summary>Sends requests and calls back once for each. Nothing is retried, queued or thrown.</summary>
public interface IHttpAdapter
{
    void Get(string url, HttpResponseHandler? callback, bool onlyBytes = false,
        bool includeHttpHeadersInCallback = false, IReadOnlyDictionary<string, string>? headers = null);

    void Post(string url, byte[] payload, HttpResponseHandler? callback,
        bool includeHttpHeadersInCallback = false, IReadOnlyDictionary<string, string>? headers = null);

    /// <summary>An empty text sends nothing and is never answered.</summary>
    void Post(string url, string? payload, HttpResponseHandler? callback,
        bool includeHttpHeadersInCallback = false, IReadOnlyDictionary<string, string>? headers = null);

    void Put(string url, byte[] payload, HttpResponseHandler? callback,
        bool includeHttpHeadersInCallback = false, IReadOnlyDictionary<string, string>? headers = null);

    /// <summary>An empty text sends nothing and is never answered.</summary>
    void Put(string url, string? payload, HttpResponseHandler? callback,
        bool includeHttpHeadersInCallback = false, IReadOnlyDictionary<string, string>? headers = null);
}
