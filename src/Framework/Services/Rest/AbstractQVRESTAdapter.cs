namespace Quorvel.Framework;

/// <summary>Base of the services' adapters: typed requests against the address that belongs to the environment.</summary>
public abstract class AbstractQVRESTAdapter
{
    protected readonly LogWriter logger;
    protected readonly Dictionary<QVEnvironment, string> envUrlMap;
    protected readonly string sharedS;
    protected readonly bool disableResponseValidationForAdapterFlag;

    protected AbstractQVRESTAdapter(IReadOnlyDictionary<QVEnvironment, string> i_environmentUrlMap, string i_sharedS,
        bool i_disableResponseValidationForAdapterFlag)
    {
        logger = QVLogger.GetLogWriter(GetType(), false);
        envUrlMap = new Dictionary<QVEnvironment, string>(i_environmentUrlMap);
        sharedS = i_sharedS;
        disableResponseValidationForAdapterFlag = i_disableResponseValidationForAdapterFlag;
        if (i_disableResponseValidationForAdapterFlag)
            logger.Critical("disableResponseValidationForAdapterFlag flag is SET so adapter will skip response validation...");
    }

    protected abstract IHttpAdapter httpAdapter { get; }

    protected abstract string serviceModuleName { get; }

    protected abstract string sdkVersion { get; }

    /// <summary>Null when the environment has no address; requests then go to the bare path and fail.</summary>
    public string? getAPIUrl() => envUrlMap.GetValueOrDefault(CoreAppHelper.QVApp.Environment);

    public string? getAPIMethodEndpointUrl(string? i_methodEndpoint) =>
        string.IsNullOrEmpty(i_methodEndpoint) ? null : getAPIUrl() + i_methodEndpoint;

    public bool validateAPISuccessResponse(QVRESTBaseResponse? i_successResponse, string i_sharedS, bool i_skipValidation)
    {
        if (!i_skipValidation && !disableResponseValidationForAdapterFlag)
            return QVRESTUtils.IsSigned(i_successResponse, i_sharedS);
        logger.Debug("One of the disable validation flag is SET so skipping response validation... "
            + $"[disableResponseValidationForAdapterFlag:{disableResponseValidationForAdapterFlag}, i_skipValidation:{i_skipValidation}]");
        return true;
    }

    public void DoHttpAdapterGET<T_RESPONSE>(string i_endpointUrlPath,
        QVRESTConsts.InternalAPISuccessHandler<T_RESPONSE> i_successResponseHandler,
        QVRESTConsts.InternalAPIErrorHandler i_errorResponseHandler,
        bool i_skipValidation) where T_RESPONSE : QVRESTBaseResponse =>
        httpAdapter.Get(getAPIMethodEndpointUrl(i_endpointUrlPath) ?? "",
            Answer(i_successResponseHandler, i_errorResponseHandler, i_skipValidation));

    public void DoHttpAdapterPOST<T_REQUEST, T_RESPONSE>(T_REQUEST i_request, string i_endpointUrlPath,
        QVRESTConsts.InternalAPISuccessHandler<T_RESPONSE> i_successResponseHandler,
        QVRESTConsts.InternalAPIErrorHandler i_errorResponseHandler,
        bool i_skipValidation) where T_REQUEST : QVRESTBaseRequest where T_RESPONSE : QVRESTBaseResponse
    {
        QVRESTUtils.FixRequestPlatform(i_request);
        var json = QVJson.Serialize(i_request);
        try
        {
            httpAdapter.Post(getAPIMethodEndpointUrl(i_endpointUrlPath) ?? "", json,
                Answer(i_successResponseHandler, i_errorResponseHandler, i_skipValidation));
        }
        catch (Exception exception)
        {
            var text = "Exception: " + exception.Message;
            i_errorResponseHandler(QVRESTUtils.CreateGenericResponseParseError(text), text);
        }
    }

    private HttpResponseHandler Answer<T>(QVRESTConsts.InternalAPISuccessHandler<T> successResponseHandler,
        QVRESTConsts.InternalAPIErrorHandler errorResponseHandler, bool skipValidation) where T : QVRESTBaseResponse =>
        QVRESTUtils.Answer(successResponseHandler, errorResponseHandler, (response, text) =>
        {
            response.RawResponse = text;
            return validateAPISuccessResponse(response, sharedS, skipValidation);
        });
}
