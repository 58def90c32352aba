using System.Text;

namespace Quorvel.Framework;

/// <summary>A server's answer, or why there is none.</summary>
/// <param name="ErrorText">Null without an error.</param>
internal sealed record HttpReply(HttpError Error, string? ErrorText, byte[] Bytes, IReadOnlyDictionary<string, string> Headers)
{
    public string Text => Encoding.UTF8.GetString(Bytes);

    public static HttpReply Failed(HttpError error, string text) => new(error, text, [], new Dictionary<string, string>());

    /// <summary>Sends the request on its way. The task always completes with a reply, even when it is given up.</summary>
    public static async Task<HttpReply> Fetch(HttpClient client, RequestData request, CancellationToken cancellation = default)
    {
        try
        {
            using var message = Message(request);
            using var response = await client.SendAsync(message, cancellation).ConfigureAwait(false);
            var bytes = await response.Content.ReadAsByteArrayAsync().ConfigureAwait(false);
            var headers = response.Headers.Concat(response.Content.Headers)
                .ToDictionary(static header => header.Key, static header => string.Join(", ", header.Value));
            headers["STATUS"] = $"HTTP/{response.Version} {(int)response.StatusCode} {response.ReasonPhrase}";
            return response.IsSuccessStatusCode
                ? new HttpReply(HttpError.None, null, bytes, headers)
                : new HttpReply(HttpError.Client, $"{(int)response.StatusCode} {response.ReasonPhrase}", bytes, headers);
        }
        catch (UriFormatException exception)
        {
            return Failed(HttpError.Client, exception.Message);
        }
        catch (Exception exception)
        {
            return Failed(HttpError.Network, exception.Message);
        }
    }

    private static HttpRequestMessage Message(RequestData request)
    {
        var message = new HttpRequestMessage(request.Method, Address(request.Url));
        if (request.Body != null)
            message.Content = new ByteArrayContent(request.Body) { Headers = { ContentType = new("application/json") } };
        foreach (var (name, value) in request.Headers ?? new Dictionary<string, string>())
        {
            if (message.Headers.TryAddWithoutValidation(name, value) || message.Content is not { } content)
                continue;
            content.Headers.Remove(name);
            content.Headers.TryAddWithoutValidation(name, value);
        }
        return message;
    }

    /// <summary>
    /// A service without a configured host asks for a bare path, which some systems take for a file. Nobody signs what
    /// comes back, so plain HTTP is for this computer only.
    /// </summary>
    public static Uri Address(string url)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address) || address.Scheme != Uri.UriSchemeHttps && address.Scheme != Uri.UriSchemeHttp)
            throw new UriFormatException($"\"{url}\" is no web address");
        if (address.Scheme == Uri.UriSchemeHttp && !address.IsLoopback)
            throw new UriFormatException($"\"{url}\" must be asked through https");
        return address;
    }
}
