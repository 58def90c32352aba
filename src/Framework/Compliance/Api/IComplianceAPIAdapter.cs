using Success = Quorvel.Framework.ComplianceServiceConsts.InternalPostStatusSuccessHandler;
using Failure = Quorvel.Framework.ComplianceServiceConsts.InternalPostStatusErrorHandler;

namespace Quorvel.Framework;

/// <summary>The maker's privacy server. Each call ends in exactly one of its handlers, and none is repeated.</summary>
public interface IComplianceAPIAdapter
{
    void AcceptToS(AcceptToSRESTRequest i_request, Success i_successResponseHandler, Failure i_errorResponseHandler);

    void AcceptConsent(AcceptConsentRESTRequest i_request, Success i_successResponseHandler, Failure i_errorResponseHandler);

    void DenyConsent(DenyConsentRESTRequest i_request, Success i_successResponseHandler, Failure i_errorResponseHandler);

    void AcceptCCPA(CCPAStatusRESTRequest i_request, Success i_successResponseHandler, Failure i_errorResponseHandler);

    void DenyCCPA(CCPAStatusRESTRequest i_request, Success i_successResponseHandler, Failure i_errorResponseHandler);

    /// <summary>An opt-out also concerns what the attribution partner knows.</summary>
    void DenyCCPAAdjust(CCPAStatusAdjustRESTRequest i_request, Success i_successResponseHandler, Failure i_errorResponseHandler);

    /// <summary>Has a code sent to the player's address.</summary>
    void ShowPersonalDataRequest(ShowPersonalDataRequestRESTRequest i_request, Success i_successResponseHandler, Failure i_errorResponseHandler);

    /// <summary>With the right code a copy of the data follows.</summary>
    void VerifyEmailForShowPersonalData(VerifyEmailForShowPersonalDataRESTRequest i_request, Success i_successResponseHandler, Failure i_errorResponseHandler);

    void DeletePersonalDataRequest(DeletePersonalDataRequestRESTRequest i_request, Success i_successResponseHandler, Failure i_errorResponseHandler);

    void GetTextRequest(GetTextRESTRequest i_request, Success i_successResponseHandler, Failure i_errorResponseHandler);

    void GetLanguageContentRequest(GetLanguageContentRESTRequest i_request, Success i_successResponseHandler, Failure i_errorResponseHandler);

    void GetUserData(GetUserDataRESTRequest i_request, Success i_successResponseHandler, Failure i_errorResponseHandler);

    /// <summary>A remnant that does nothing.</summary>
    void PostStatusToServer(string i_url, RequestParameter i_parameters, string i_actionPath, Success i_successResponseHandler, Failure i_errorResponseHandler);

    /// <summary>The start of the game may wait for this answer, so it has to come soon.</summary>
    void GetLastAmendedLegal(GetLastAmendedLegalRESTRequest i_request, Success i_successResponseHandler, Failure i_errorResponseHandler);
}
