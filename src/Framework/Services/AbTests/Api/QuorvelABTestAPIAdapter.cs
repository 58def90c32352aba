using Newtonsoft.Json.Linq;
using static Quorvel.Framework.ABTestServiceConsts;

namespace Quorvel.Framework;

/// <summary>Asks the maker's server, which signs nothing.</summary>
public sealed class QuorvelABTestAPIAdapter(float timeoutSeconds) : IABTestAPIAdapter
{
    private const string Service = "ABTest";

    private readonly LogWriter logger = QVLogger.GetLogWriter(typeof(QuorvelABTestAPIAdapter));
    private readonly IHttpAdapter httpAdapter = new HttpAdapterDownloadImpl(new CoroutineContollerImpl(), timeoutSeconds, Backend.Current.Client);

    private static string BaseUrl => QVApp.Environment is QVEnvironment.STAGING or QVEnvironment.PRODUCTION ? Backend.Current.AddressOf("ab") : "";

    public void Register(RegisterRequest i_request, InternalSuccessHandler<RegisterResponse> i_successHandler, InternalErrorHandler i_errorHandler) =>
        Send<ABTestInstanceData>("POST", "register", ABTestEndpoints.Register, i_request, (test, text) => i_successHandler(
            new RegisterResponse { ResponseStatus = QVRESTConsts.PAYLOAD_KEY__RESPONSE_STATUS__SUCCESS, TestData = test }, text), i_errorHandler);

    public void NotifyStatus(NotifyStatusRequest i_request, InternalSuccessHandler<NotifyStatusResponse> i_successHandler, InternalErrorHandler i_errorHandler) =>
        Send("POST", "notify-status", ABTestEndpoints.NotifyStatus(i_request), i_request, i_successHandler, i_errorHandler);

    public void GetTestStatus(GetTestStatusRequest i_request, InternalSuccessHandler<GetTestStatusResponse> i_successHandler, InternalErrorHandler i_errorHandler) =>
        Send("GET", "get-test-status", ABTestEndpoints.GetTestStatus(i_request), i_request, i_successHandler, i_errorHandler);

    private void Send<T>(string method, string name, string path, BaseRequest request, InternalSuccessHandler<T> onSuccess, InternalErrorHandler onError) where T : class
    {
        var url = BaseUrl + path;
        var json = QVJson.Serialize(request);
        logger.Info(QVRESTUtils.CreateCallLogString(Service, method, name, url, json, SDK_VERSION));
        if (method == "GET")
            httpAdapter.Get(url, Answer);
        else
            httpAdapter.Post(url, json, Answer);

        void Answer(string text, HttpError error, byte[]? bytes, string? errorPayload, IReadOnlyDictionary<string, string>? headers)
        {
            logger.Info(QVRESTUtils.CreateResponseLogString(Service, name, url, text, error, errorPayload));
            if (error != HttpError.None)
                onError(ReadError(text, errorPayload), errorPayload);
            else if (QVRESTUtils.Read<JObject>(text) != null && QVRESTUtils.Read<T>(text) is { } response)
                onSuccess(response, text);
            else
                onError(Error("INVALID_JSON"), errorPayload);
        }
    }

    private static ErrorResponse ReadError(string text, string? errorPayload) =>
        string.IsNullOrEmpty(errorPayload) ? Error("UNKNOWN") : QVRESTUtils.Read<ErrorResponse>(errorPayload) ?? Error(text);

    private static ErrorResponse Error(string message) => new()
    {
        ResponseStatus = QVRESTConsts.PAYLOAD_KEY__RESPONSE_STATUS__ERROR,
        ErrorCode = QVRESTConsts.RemoteCoreErrorCodes.UNKNOWN,
        ErrorMessage = message,
    };
}
