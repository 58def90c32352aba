namespace Quorvel.Framework;

public interface IRododurididSDKServiceAPIWebAdapter
{
    void GetPublicIP(QVRESTConsts.InternalAPISuccessHandler<GetPublicIPRESTResponse> i_successHandler,
        QVRESTConsts.InternalAPIErrorHandler i_errorResponseHandler);

    void GetPublicIPAndLocation(QVRESTConsts.InternalAPISuccessHandler<GetPublicIPAndLocationRESTResponse> i_successHandler,
        QVRESTConsts.InternalAPIErrorHandler i_errorResponseHandler);
}

/// <summary>Asks the maker's address server, which signs nothing.</summary>
public sealed class QVRododurididSDKServiceAPIWebAdapter(bool disableResponseValidationForAdapterFlag)
    : AbstractQVRESTAdapter(APIConsts.ENVIRONMENT_URL_MAP, APIConsts.SHARED_SECRET, disableResponseValidationForAdapterFlag),
        IRododurididSDKServiceAPIWebAdapter
{
    public static class APIConsts
    {
        public const string SHARED_SECRET = "";
        public const float HTTP_TIMEOUT = 5;
        public const string ENDPOINT__GET_PUBLIC_IP = "/ip";
        public const string ENDPOINT__GET_PUBLIC_IP_AND_LOCATION = "/ipAndLocation";

        public static string Endpoint => Backend.Current.AddressOf("location");

        public static IReadOnlyDictionary<QVEnvironment, string> ENVIRONMENT_URL_MAP => new Dictionary<QVEnvironment, string>
        {
            [QVEnvironment.UNKNWON] = Endpoint,
            [QVEnvironment.STAGING] = Endpoint,
            [QVEnvironment.PRODUCTION] = Endpoint,
        };
    }

    protected override IHttpAdapter httpAdapter { get; } =
        new HttpAdapterWebRequestImpl(new CoroutineContollerImpl(), APIConsts.HTTP_TIMEOUT, Backend.Current.Client);

    protected override string serviceModuleName => RododurididSDKServiceConsts.SERVICE_MODULE_NAME;

    protected override string sdkVersion => RododurididSDKServiceConsts.SDK_VERSION;

    public void GetPublicIP(QVRESTConsts.InternalAPISuccessHandler<GetPublicIPRESTResponse> i_successHandler,
        QVRESTConsts.InternalAPIErrorHandler i_errorResponseHandler) =>
        Get(APIConsts.ENDPOINT__GET_PUBLIC_IP, i_successHandler, i_errorResponseHandler);

    public void GetPublicIPAndLocation(QVRESTConsts.InternalAPISuccessHandler<GetPublicIPAndLocationRESTResponse> i_successHandler,
        QVRESTConsts.InternalAPIErrorHandler i_errorResponseHandler) =>
        Get(APIConsts.ENDPOINT__GET_PUBLIC_IP_AND_LOCATION, i_successHandler, i_errorResponseHandler);

    private void Get<T>(string path, QVRESTConsts.InternalAPISuccessHandler<T> onSuccess, QVRESTConsts.InternalAPIErrorHandler onError)
        where T : QVRESTBaseResponse
    {
        try
        {
            DoHttpAdapterGET(path, onSuccess, onError, i_skipValidation: true);
        }
        catch (Exception exception)
        {
            logger.Warning($"{path} cannot be asked: {exception.Message}");
            const int code = QVCoreErrors.HTTP_ADAPTER_EXCEPTION;
            onError(new QVRESTErrorResponse(code, QVErrorRepository.GetErrorMessage(code)!, null, null, null), null!);
        }
    }
}
