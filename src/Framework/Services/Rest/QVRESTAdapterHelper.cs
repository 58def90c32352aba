using System.Text;

namespace Quorvel.Framework;

/// <summary>Where and how <see cref="QVRESTAdapterHelper"/> asks.</summary>
public sealed class AdapterConfig : IValidatable
{
    public string? ServiceModuleName { get; set; }

    public string? SDKVersion { get; set; }

    /// <summary>The full base address.</summary>
    public string? URL { get; set; }

    public LogWriter? Logger { get; set; }

    public IHttpAdapter? HttpAdapter { get; set; }

    public string? SharedS { get; set; }

    public bool Validate() =>
        !string.IsNullOrEmpty(ServiceModuleName)
        && !string.IsNullOrEmpty(SDKVersion)
        && !string.IsNullOrEmpty(URL)
        && Logger != null
        && HttpAdapter != null
        && !string.IsNullOrEmpty(SharedS);
}

/// <summary>Signed requests for callers without an adapter of their own.</summary>
public static class QVRESTAdapterHelper
{
    public static void DoRESTPost<REQUEST_TYPE, RESPONSE_TYPE>(AdapterConfig? adapterConfig, string endpoint, REQUEST_TYPE? request,
        QVRESTConsts.InternalAPISuccessHandler<RESPONSE_TYPE>? successResponseHandler,
        QVRESTConsts.InternalAPIErrorHandler? errorResponseHandler)
        where REQUEST_TYPE : QVRESTBaseRequest where RESPONSE_TYPE : QVRESTBaseResponse
    {
        if (adapterConfig == null || !adapterConfig.Validate() || request == null || successResponseHandler == null || errorResponseHandler == null)
            throw QVExceptionHelper.CreateException(QVCoreErrors.PARAMETERS_NULL_OR_CANNOT_BE_VALIDATED, typeof(QVRESTAdapterHelper), "none");
        QVRESTUtils.FixRequestPlatform(request);
        adapterConfig.HttpAdapter!.Post(
            adapterConfig.URL + endpoint,
            Encoding.UTF8.GetBytes(QVJson.Serialize(request)),
            QVRESTUtils.Answer(successResponseHandler, errorResponseHandler,
                response => validateAPIResponse(response, adapterConfig.SharedS!)));
    }

    public static bool validateAPIResponse(QVRESTBaseResponse? successResponse, string sharedS) =>
        QVRESTUtils.IsSigned(successResponse, sharedS);
}
