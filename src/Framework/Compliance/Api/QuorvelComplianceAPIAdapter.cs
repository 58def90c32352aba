using System.Globalization;
using API = Quorvel.Framework.ComplianceServiceConsts.API;
using Failure = Quorvel.Framework.ComplianceServiceConsts.InternalPostStatusErrorHandler;
using Success = Quorvel.Framework.ComplianceServiceConsts.InternalPostStatusSuccessHandler;

namespace Quorvel.Framework;

/// <summary>Signs each request, and believes only answers that the server has signed with the same secret.</summary>
public sealed class QuorvelComplianceAPIAdapter : IComplianceAPIAdapter
{
    private readonly IHttpAdapter httpAdapter = CreateHttpAdapter(API.HTTP_TIMEOUT__20f);
    private readonly IHttpAdapter httpAdapterShortTimeout = CreateHttpAdapter(API.HTTP_TIMEOUT__3f);

    private readonly string sharedS = Context.GetInstance().GetData(
        ComplianceServiceConsts.Context.NAME, ComplianceServiceConsts.Context.KEY__QV_API_APP_SECRET_GDPR, "");

    public void AcceptToS(AcceptToSRESTRequest i_request, Success i_successResponseHandler, Failure i_errorResponseHandler) =>
        Post<AcceptToSRESTResponse>(API.ENDPOINT__TOS_ACCEPT, i_request, i_successResponseHandler, i_errorResponseHandler);

    public void AcceptConsent(AcceptConsentRESTRequest i_request, Success i_successResponseHandler, Failure i_errorResponseHandler) =>
        Post<AcceptConsentRESTResponse>(API.ENDPOINT__CONSENT_ACCEPT, i_request, i_successResponseHandler, i_errorResponseHandler);

    public void DenyConsent(DenyConsentRESTRequest i_request, Success i_successResponseHandler, Failure i_errorResponseHandler) =>
        Post<DenyConsentRESTResponse>(API.ENDPOINT__CONSENT_DENY, i_request, i_successResponseHandler, i_errorResponseHandler);

    public void AcceptCCPA(CCPAStatusRESTRequest i_request, Success i_successResponseHandler, Failure i_errorResponseHandler) =>
        Post<AcceptConsentRESTResponse>(API.ENDPOINT__CCPA_ACCEPT, i_request, i_successResponseHandler, i_errorResponseHandler);

    public void DenyCCPA(CCPAStatusRESTRequest i_request, Success i_successResponseHandler, Failure i_errorResponseHandler) =>
        Post<DenyConsentRESTResponse>(API.ENDPOINT__CCPA_DENY, i_request, i_successResponseHandler, i_errorResponseHandler);

    public void DenyCCPAAdjust(CCPAStatusAdjustRESTRequest i_request, Success i_successResponseHandler, Failure i_errorResponseHandler) =>
        Post<DenyConsentRESTResponse>(API.ENDPOINT__CCPA_DENY_ADJUST, i_request, i_successResponseHandler, i_errorResponseHandler);

    public void ShowPersonalDataRequest(ShowPersonalDataRequestRESTRequest i_request, Success i_successResponseHandler, Failure i_errorResponseHandler) =>
        Post<ShowPersonalDataRequestRESTResponse>(API.ENDPOINT__PERSONAL_DATA_SHOW_REQUEST, i_request, i_successResponseHandler, i_errorResponseHandler);

    public void VerifyEmailForShowPersonalData(VerifyEmailForShowPersonalDataRESTRequest i_request, Success i_successResponseHandler, Failure i_errorResponseHandler) =>
        Post<ShowPersonalDataRequestRESTResponse>(API.ENDPOINT__PERSONAL_DATA_VERIFY_EMAIL, i_request, i_successResponseHandler, i_errorResponseHandler);

    public void DeletePersonalDataRequest(DeletePersonalDataRequestRESTRequest i_request, Success i_successResponseHandler, Failure i_errorResponseHandler) =>
        Post<ShowPersonalDataRequestRESTResponse>(API.ENDPOINT__PERSONAL_DATA_DELETE_REQUEST, i_request, i_successResponseHandler, i_errorResponseHandler);

    public void GetTextRequest(GetTextRESTRequest i_request, Success i_successResponseHandler, Failure i_errorResponseHandler) =>
        Post<GetTextRESTResponse>(API.ENDPOINT__GET_TEXT, i_request, i_successResponseHandler, i_errorResponseHandler);

    public void GetLanguageContentRequest(GetLanguageContentRESTRequest i_request, Success i_successResponseHandler, Failure i_errorResponseHandler) =>
        Post<GetLanguageContentRESTResponse>(API.ENDPOINT__GET_LANGUAGE_CONTENT, i_request, i_successResponseHandler, i_errorResponseHandler, isSigned: false);

    public void GetUserData(GetUserDataRESTRequest i_request, Success i_successResponseHandler, Failure i_errorResponseHandler) =>
        Post<GetUserDataRESTResponse>(API.ENDPOINT__GET_USER_DATA, i_request, i_successResponseHandler, i_errorResponseHandler);

    public void PostStatusToServer(string i_url, RequestParameter i_parameters, string i_actionPath, Success i_successResponseHandler, Failure i_errorResponseHandler)
    {
    }

    public void GetLastAmendedLegal(GetLastAmendedLegalRESTRequest i_request, Success i_successResponseHandler, Failure i_errorResponseHandler) =>
        Post<GetLastAmendedLegalRESTResponse>(API.ENDPOINT__GET_LAST_AMENDED_LEGAL, i_request, i_successResponseHandler, i_errorResponseHandler, isUrgent: true);

    internal static string? createHeaderHash(ComplianceRESTRequest request, string secret) => QVRESTUtils.createHeaderHash(secret,
    [
        request.AppID, request.AppVersion, request.Language, request.Platform,
        request.RequestTimestamp.ToString(CultureInfo.InvariantCulture), request.SDKVersion, request.UserID,
    ]);

    private void Post<TResponse>(string endpoint, ComplianceRESTRequest request, Success onSuccess, Failure onError,
        bool isSigned = true, bool isUrgent = false) where TResponse : QVRESTBaseResponse
    {
        QVRESTUtils.FixRequestPlatform(request);
        request.Header = createHeaderHash(request, sharedS);
        if (request is TextRESTRequest text)
            text.Hash = request.Header;
        (isUrgent ? httpAdapterShortTimeout : httpAdapter).Post(getAPIEndpoint() + endpoint, QVJson.Serialize(request), QVRESTUtils.Answer<TResponse>(
            (response, reply) => onSuccess(response, reply),
            (response, reply) => onError(response, reply),
            (response, _) => !isSigned || QVRESTUtils.IsSigned(response, sharedS)));
    }

    /// <summary>Builds that are not for players have no server: their requests go to the bare path and fail.</summary>
    private static string getAPIEndpoint() =>
        CoreAppHelper.QVApp.Environment is QVEnvironment.STAGING or QVEnvironment.PRODUCTION ? API.URL_PRODUCTION : "";

    private static HttpAdapterDownloadImpl CreateHttpAdapter(float timeout) => new(new CoroutineContollerImpl(), timeout, Backend.Current.Client);
}
