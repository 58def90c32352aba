using static Quorvel.Framework.ABTestServiceConsts;

namespace Quorvel.Framework;

/// <summary>The server for A/B tests. Each question ends in one call of either handler.</summary>
public interface IABTestAPIAdapter
{
    void Register(RegisterRequest i_request, InternalSuccessHandler<RegisterResponse> i_successHandler, InternalErrorHandler i_errorHandler);

    void NotifyStatus(NotifyStatusRequest i_request, InternalSuccessHandler<NotifyStatusResponse> i_successHandler, InternalErrorHandler i_errorHandler);

    void GetTestStatus(GetTestStatusRequest i_request, InternalSuccessHandler<GetTestStatusResponse> i_successHandler, InternalErrorHandler i_errorHandler);
}
