using System.Text.RegularExpressions;

namespace Quorvel.Framework.Analytics;

/// <summary>Posts events to the collector. Only the exact answer "ok" means that it has taken one.</summary>
public static partial class HTTPAdapter
{
    /// <summary>Seconds. A collector that accepts everything and answers nothing would otherwise end all sending.</summary>
    public const int TIMEOUT = 30;

    public static void SendEvent(SceneAdapter adapter, QVAConfig config, Event anEvent, Action onSuccess, Action onFailure) =>
        Post(adapter, config.AnalyticsEndpoint, anEvent, onSuccess, onFailure);

    /// <summary>Tells the collector under which id the attribution service knows this installation.</summary>
    public static void SendAttribution(SceneAdapter adapter, QVAConfig config, Event attributionEvent, Action onSuccess, Action onFailure) =>
        Post(adapter, config.AttributionEndPoint, attributionEvent, onSuccess, onFailure);

    private static void Post(SceneAdapter adapter, string url, Event anEvent, Action onSuccess, Action onFailure)
    {
        IHttpAdapter http = new HttpAdapterWebRequestImpl(adapter, TIMEOUT, Backend.Current.Client);
        http.Post(url, QVJson.Serialize(anEvent), OnAnswer, i_includeHTTPHeadersInCallback: true);

        void OnAnswer(string text, HttpError error, byte[]? bytes, string? payload, IReadOnlyDictionary<string, string>? headers)
        {
            if (error == HttpError.None && text == "ok")
            {
                onSuccess();
                return;
            }
            var details = error == HttpError.None ? "" : text;
            Log.Warning("[QVA, HTTP] There was an error sending event, event will be buffered in local storage. "
                + $"Details: {details} Code: {StatusOf(headers)}");
            onFailure();
        }
    }

    private static string StatusOf(IReadOnlyDictionary<string, string>? headers) =>
        headers?.GetValueOrDefault("STATUS") is { } line && StatusLine().Match(line) is { Success: true } match ? match.Groups[1].Value : "0";

    [GeneratedRegex(@"^HTTP/\d+\.\d+ (\d{3})")]
    private static partial Regex StatusLine();
}
