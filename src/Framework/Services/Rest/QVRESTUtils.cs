using System.Text;
using Newtonsoft.Json;

namespace Quorvel.Framework;

/// <summary>Signatures, error records and log texts of the maker's REST convention.</summary>
public static class QVRESTUtils
{
    private const string LogColor = "<color=#ff8c00ff>";

    /// <summary>The last chance to change a request before it is written.</summary>
    public static void FixRequestPlatform(QVRESTBaseRequest request) { }

    /// <summary>Signs a request's fields in their order; null when there are none.</summary>
    public static string? createHeaderHash(string i_sharedS, IReadOnlyCollection<string?>? i_params) =>
        i_params is null or { Count: 0 }
            ? null
            : SignatureDigest(string.Concat(i_params.Select(static parameter => parameter + "-")) + i_sharedS);

    /// <summary>Base64 of the MD5 in its written form, not of its bytes.</summary>
    public static string SignatureDigest(string text) =>
        Convert.ToBase64String(Encoding.UTF8.GetBytes(MD5Tool.CalculateMD5Hash(text)));

    /// <summary>The server's own error record if it sent one, else one made from the text; null without an error.</summary>
    public static QVRESTErrorResponse? ParseErrorResponse(string? i_responseText, HttpError i_httpError, string? i_errorPayload) =>
        i_httpError == HttpError.None
            ? null
            : Read<QVRESTErrorResponse>(i_errorPayload) ?? CreateGenericResponseParseError(i_responseText);

    public static QVRESTErrorResponse CreateGenericResponseParseError(string? i_responseText) => new(
        QVRESTConsts.RemoteCoreErrorCodes.UNKNOWN,
        string.IsNullOrEmpty(i_responseText) ? "Cannot parse error response" : i_responseText,
        "", "", "");

    public static string CreateCallLogString(string i_serviceName, string i_httpMethod, string i_apiEndpoint, string i_endpointURL,
        string i_requestData, string i_sdkVersion) =>
        $"{LogColor}Calling service {i_serviceName} endpoint path \"{i_apiEndpoint}\"</color> "
        + $"\n\t-- URL Path    : {i_apiEndpoint}"
        + $"\n\t-- URL         : {i_endpointURL}"
        + $"\n\t-- HTTP Method : {i_httpMethod}"
        + $"\n\t-- RequestData : {i_requestData}"
        + $"\n\t-- SDKVersion  : {i_sdkVersion}";

    public static string CreateResponseLogString(string i_serviceName, string i_apiEndpoint, string i_endpointURL,
        string i_responseData, HttpError i_httpError, string? i_errorPayload) =>
        $"{LogColor}Response to service {i_serviceName} endpoint path \"{i_apiEndpoint}\"</color>"
        + $"\n\t-- URL Path     : {i_apiEndpoint}"
        + $"\n\t-- URL          : {i_endpointURL}"
        + $"\n\t-- ResponseData : {i_responseData}"
        + $"\n\t-- HTTPError    : {i_httpError}"
        + $"\n\t-- ErrorPayload : {i_errorPayload}";

    /// <summary>True when the response is complete and carries the server's signature.</summary>
    internal static bool IsSigned(QVRESTBaseResponse? response, string i_sharedS) =>
        response != null
        && response.Validate()
        && !string.IsNullOrEmpty(response.Header)
        && response.CreateValidationString(i_sharedS) is { Length: > 0 } signed
        && response.Header == SignatureDigest(signed);

    /// <summary>Turns the transport's one callback into exactly one call of either handler.</summary>
    internal static HttpResponseHandler Answer<TResponse>(
        QVRESTConsts.InternalAPISuccessHandler<TResponse> successHandler,
        QVRESTConsts.InternalAPIErrorHandler errorHandler,
        Func<TResponse, string, bool> isValid) where TResponse : QVRESTBaseResponse =>
        (text, error, _, i_errorPayload, _) =>
        {
            if (ParseErrorResponse(text, error, i_errorPayload) is { } failure)
            {
                errorHandler(failure, text);
            }
            else if (Read<TResponse>(text) is { } response && isValid(response, text))
            {
                if (string.IsNullOrEmpty(response.Status))
                    response.Status = QVRESTConsts.PAYLOAD_KEY__RESPONSE_STATUS__SUCCESS;
                successHandler(response, text);
            }
            else
            {
                errorHandler(CreateGenericResponseParseError(text), text);
            }
        };

    /// <summary>The record in the text, or null when the text holds none.</summary>
    internal static T? Read<T>(string? text) where T : class
    {
        try
        {
            return string.IsNullOrEmpty(text) ? null : QVJson.Deserialize<T>(text);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
