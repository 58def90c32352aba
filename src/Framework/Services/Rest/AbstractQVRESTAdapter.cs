namespace Quorvel.Framework;

/// <summary>Base of the services' adapters: typed requests against the address that belongs to the environment.</summary>
public abstract class AbstractQVRESTAdapter
{
    protected readonly LogWriter logger;
    protected readonly Dictionary<QVEnvironment, string> envUrlMap;
    protected readonly string sharedS;
    protected readonly bool disableResponseValidationForAdapterFlag;

    protected AbstractQVRESTAdapter(IReadOnlyDictionary<QVEnvironment, string> environmentUrlMap, string sharedS,
        bool disableResponseValidationForAdapterFlag)
    {
        logger = QVLogger.GetLogWriter(GetType(), false);
        envUrlMap = new Dictionary<QVEnvironment, string>(environmentUrlMap);
        this.sharedS = sharedS;
        this.disableResponseValidationForAdapterFlag = disableResponseValidationForAdapterFlag;
        if (disableResponseValidationForAdapterFlag)
            logger.Critical("disableResponseValidationForAdapterFlag flag is SET so adapter will skip response validation...");
    }

    protected abstract IHttpAdapter httpAdapter { get; }

    protected abstract string serviceModuleName { get; }

    protected abstract string sdkVersion { get; }

    /// <summary>Null when the environment has no address; requests then go to the bare path and fail.</summary>
    public string? getAPIUrl() => envUrlMap.GetValueOrDefault(CoreAppHelper.QVApp.Environment);

    public string? getAPIMethodEndpointUrl(string? methodEndpoint) =>
        string.IsNullOrEmpty(methodEndpoint) ? null : getAPIUrl() + methodEndpoint;

    public bool validateAPISuccessResponse(QVRESTBaseResponse? successResponse, string sharedS, bool skipValidation)
    {
        if (!skipValidation && !disableResponseValidationForAdapterFlag)
            return QVRESTUtils.IsSigned(successResponse, sharedS);
        logger.Debug("One of the disable validation flag is SET so skipping response validation... "
            + $"[disableResponseValidationForAdapterFlag:{disableResponseValidationForAdapterFlag}, i_skipValidation:{skipValidation}]");
        return true;
    }

    public void DoHttpAdapterGET<T_RESPONSE>(string endpointUrlPath,
        QVRESTConsts.InternalAPISuccessHandler<T_RESPONSE> successResponseHandler,
        QVRESTConsts.InternalAPIErrorHandler errorResponseHandler,
        bool skipValidation) where T_RESPONSE : QVRESTBaseResponse =>
        httpAdapter.Get(getAPIMethodEndpointUrl(endpointUrlPath) ?? "",
            Answer(successResponseHandler, errorResponseHandler, skipValidation));

    public void DoHttpAdapterPOST<T_REQUEST, T_RESPONSE>(T_REQUEST request, string endpointUrlPath,
        QVRESTConsts.InternalAPISuccessHandler<T_RESPONSE> successResponseHandler,
        QVRESTConsts.InternalAPIErrorHandler errorResponseHandler,
        bool skipValidation) where T_REQUEST : QVRESTBaseRequest where T_RESPONSE : QVRESTBaseResponse
    {
        QVRESTUtils.FixRequestPlatform(request);
        var json = QVJson.Serialize(request);
        try
        {
            httpAdapter.Post(getAPIMethodEndpointUrl(endpointUrlPath) ?? "", json,
                Answer(successResponseHandler, errorResponseHandler, skipValidation));
        }
        catch (Exception exception)
        {
            var text = "Exception: " + exception.Message;
            errorResponseHandler(QVRESTUtils.CreateGenericResponseParseError(text), text);
        }
    }

    private HttpResponseHandler Answer<T>(QVRESTConsts.InternalAPISuccessHandler<T> successResponseHandler,
        QVRESTConsts.InternalAPIErrorHandler errorResponseHandler, bool skipValidation) where T : QVRESTBaseResponse =>
        QVRESTUtils.Answer<T>(
            (response, text) =>
            {
                response.RawResponse = text;
                successResponseHandler(response, text);
            },
            errorResponseHandler,
            response => validateAPISuccessResponse(response, sharedS, skipValidation));
}
