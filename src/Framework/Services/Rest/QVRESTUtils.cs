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
    public static string? createHeaderHash(string sharedS, IReadOnlyCollection<string?>? parameters) =>
        parameters is null or { Count: 0 }
            ? null
            : SignatureDigest(string.Concat(parameters.Select(static parameter => parameter + "-")) + sharedS);

    /// <summary>Base64 of the MD5 in its written form, not of its bytes.</summary>
    public static string SignatureDigest(string text) =>
        Convert.ToBase64String(Encoding.UTF8.GetBytes(MD5Tool.CalculateMD5Hash(text)));

    /// <summary>The server's own error record if it sent one, else one made from the text; null without an error.</summary>
    public static QVRESTErrorResponse? ParseErrorResponse(string? responseText, HttpError httpError, string? errorPayload) =>
        httpError == HttpError.None
            ? null
            : Read<QVRESTErrorResponse>(errorPayload) ?? CreateGenericResponseParseError(responseText);

    public static QVRESTErrorResponse CreateGenericResponseParseError(string? responseText) => new(
        QVRESTConsts.RemoteCoreErrorCodes.UNKNOWN,
        string.IsNullOrEmpty(responseText) ? "Cannot parse error response" : responseText,
        "", "", "");

    public static string CreateCallLogString(string serviceName, string httpMethod, string apiEndpoint, string endpointUrl,
        string requestData, string sdkVersion) =>
        $"{LogColor}Calling service {serviceName} endpoint path \"{apiEndpoint}\"</color> "
        + $"\n\t-- URL Path    : {apiEndpoint}"
        + $"\n\t-- URL         : {endpointUrl}"
        + $"\n\t-- HTTP Method : {httpMethod}"
        + $"\n\t-- RequestData : {requestData}"
        + $"\n\t-- SDKVersion  : {sdkVersion}";

    public static string CreateResponseLogString(string serviceName, string apiEndpoint, string endpointUrl,
        string responseData, HttpError httpError, string? errorPayload) =>
        $"{LogColor}Response to service {serviceName} endpoint path \"{apiEndpoint}\"</color>"
        + $"\n\t-- URL Path     : {apiEndpoint}"
        + $"\n\t-- URL          : {endpointUrl}"
        + $"\n\t-- ResponseData : {responseData}"
        + $"\n\t-- HTTPError    : {httpError}"
        + $"\n\t-- ErrorPayload : {errorPayload}";

    /// <summary>True when the response is complete and carries the server's signature.</summary>
    internal static bool IsSigned(QVRESTBaseResponse? response, string sharedS) =>
        response != null
        && response.Validate()
        && !string.IsNullOrEmpty(response.Header)
        && response.CreateValidationString(sharedS) is { Length: > 0 } signed
        && response.Header == SignatureDigest(signed);

    /// <summary>Turns the transport's one callback into exactly one call of either handler.</summary>
    internal static HttpResponseHandler Answer<TResponse>(
        QVRESTConsts.InternalAPISuccessHandler<TResponse> successHandler,
        QVRESTConsts.InternalAPIErrorHandler errorHandler,
        Func<TResponse, bool> isValid) where TResponse : QVRESTBaseResponse =>
        (text, error, _, errorPayload, _) =>
        {
            if (ParseErrorResponse(text, error, errorPayload) is { } failure)
            {
                errorHandler(failure, text);
            }
            else if (Read<TResponse>(text) is { } response && isValid(response))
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
