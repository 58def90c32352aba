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

/// <summary>Signed requests for callers without an adapter of their own. Nothing uses it yet.</summary>
public static class QVRESTAdapterHelper
{
    public static void DoRESTPost<REQUEST_TYPE, RESPONSE_TYPE>(AdapterConfig? i_adapterConfig, string i_endpoint, REQUEST_TYPE? i_request,
        QVRESTConsts.InternalAPISuccessHandler<RESPONSE_TYPE>? i_successResponseHandler,
        QVRESTConsts.InternalAPIErrorHandler? i_errorResponseHandler)
        where REQUEST_TYPE : QVRESTBaseRequest where RESPONSE_TYPE : QVRESTBaseResponse
    {
        if (i_adapterConfig == null || !i_adapterConfig.Validate() || i_request == null || i_successResponseHandler == null || i_errorResponseHandler == null)
            throw QVExceptionHelper.CreateException(QVCoreErrors.PARAMETERS_NULL_OR_CANNOT_BE_VALIDATED, typeof(QVRESTAdapterHelper), "none");
        QVRESTUtils.FixRequestPlatform(i_request);
        i_adapterConfig.HttpAdapter!.Post(
            i_adapterConfig.URL + i_endpoint,
            Encoding.UTF8.GetBytes(QVJson.Serialize(i_request)),
            QVRESTUtils.Answer(i_successResponseHandler, i_errorResponseHandler,
                (response, _) => validateAPIResponse(response, i_adapterConfig.SharedS!)));
    }

    public static bool validateAPIResponse(QVRESTBaseResponse? i_successResponse, string i_sharedS) =>
        QVRESTUtils.IsSigned(i_successResponse, i_sharedS);
}
