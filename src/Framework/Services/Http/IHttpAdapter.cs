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
    string i_responseAsText,
    HttpError i_error,
    byte[]? i_responseAsBytes,
    string? i_errorPayload,
    IReadOnlyDictionary<string, string>? i_responseHTTPHeader);

/// <summary>Sends requests and calls back once for each. Nothing is retried, queued or thrown.</summary>
public interface IHttpAdapter
{
    void Get(string i_url, HttpResponseHandler? i_callback, bool i_onlyBytes = false,
        bool i_includeHTTPHeadersInCallback = false, IReadOnlyDictionary<string, string>? headers = null);

    void Post(string i_url, byte[] i_payload, HttpResponseHandler? i_callback,
        bool i_includeHTTPHeadersInCallback = false, IReadOnlyDictionary<string, string>? i_headers = null);

    /// <summary>An empty text sends nothing and is never answered.</summary>
    void Post(string i_url, string? i_payloadStr, HttpResponseHandler? i_callback,
        bool i_includeHTTPHeadersInCallback = false, IReadOnlyDictionary<string, string>? i_headers = null);

    void Put(string i_url, byte[] i_payload, HttpResponseHandler? i_callback,
        bool i_includeHTTPHeadersInCallback = false, IReadOnlyDictionary<string, string>? i_headers = null);

    /// <summary>An empty text sends nothing and is never answered.</summary>
    void Put(string i_url, string? i_payloadStr, HttpResponseHandler? i_callback,
        bool i_includeHTTPHeadersInCallback = false, IReadOnlyDictionary<string, string>? i_headers = null);
}
