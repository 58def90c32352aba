using static Quorvel.Framework.ABTestServiceConsts;

namespace Quorvel.Framework;

/// <summary>Sends nothing: it writes down what would be asked and answers with an error. Nothing uses it yet.</summary>
public sealed class MockABTestAPIAdapter : IABTestAPIAdapter
{
    private const string BaseUrl = "mock://ab.invalid";

    private readonly LogWriter logger = QVLogger.GetLogWriter(typeof(MockABTestAPIAdapter));

    public void Register(RegisterRequest i_request, InternalSuccessHandler<RegisterResponse> i_successHandler, InternalErrorHandler i_errorHandler) =>
        Refuse("POST", "register", ABTestEndpoints.Register, i_request, i_errorHandler);

    public void NotifyStatus(NotifyStatusRequest i_request, InternalSuccessHandler<NotifyStatusResponse> i_successHandler, InternalErrorHandler i_errorHandler) =>
        Refuse("POST", "notify-status", ABTestEndpoints.NotifyStatus(i_request), i_request, i_errorHandler);

    public void GetTestStatus(GetTestStatusRequest i_request, InternalSuccessHandler<GetTestStatusResponse> i_successHandler, InternalErrorHandler i_errorHandler) =>
        Refuse("GET", "get-test-status", ABTestEndpoints.GetTestStatus(i_request), i_request, i_errorHandler);

    private void Refuse(string method, string name, string path, BaseRequest request, InternalErrorHandler onError)
    {
        logger.Log(LogLevel.Custom, $"[MOCK] Calling ABTest service <{method}> \"{name}\" \n\t-Endpoint: {BaseUrl}{path}\n\t-Data: {QVJson.Serialize(request)}",
            QVLogger.DEFAULT_MOCK_LOG_COLOR);
        onError(new ErrorResponse(), null);
    }
}
