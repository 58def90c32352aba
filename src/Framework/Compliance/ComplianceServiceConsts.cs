namespace Quorvel.Framework;

/// <summary>The player's answer about personalised ads, and about the sale of personal data: there DENY is the opt-out.</summary>
public enum ConsentStatus
{
    NO_RESPONSE = 0,
    ACCEPT = 1,
    DENY = 2,
}

public static class ComplianceServiceConsts
{
    public const string SDK_VERSION = "1.1.1";
    public const string SERVICE_MODULE_NAME = "ComplianceService";

    /// <summary>Seconds that a player has for the farewell after a deletion.</summary>
    public const float WAIT_TIME_BEFORE_CLOSE = 10;

    public const string CCPA_COUNTRY = "US";
    public const string CCPA_LOCATION = "CA";

    /// <summary>Whose terms and whose partners the dialogs speak of.</summary>
    public const string OWNER = "Orvanta";

    /// <summary>Wipes the application's own data.</summary>
    /// <param name="onDeleted">Called when everything is gone, and only then: after a failure the application tells the player and lets them try again.</param>
    public delegate void DeleteDataFromDevice(Action onDeleted);

    public delegate void InternalPostStatusSuccessHandler(QVRESTBaseResponse i_response, string i_responseText);

    public delegate void InternalPostStatusErrorHandler(QVRESTErrorResponse i_response, string i_responseText);

    public static class Event
    {
        public const string BOOT_COMPLETE = "compliance-boot-complete";
        public const string BOOT_COMPLETE_STATUS = "compliance-boot-complete-payload-consent-status";
        public const string GDPR_CONSENT_CHANGE = "gdpr-consent-change";
        public const string GDPR_CONSENT_CHANGE_STATUS = "gdpr-consent-change-payload-consent-status";
        public const string CCPA_CONSENT_CHANGE = "ccpa-consent-change";
        public const string CCPA_CONSENT_CHANGE_STATUS = "ccpa-change-payload-consent-status";
    }

    /// <summary>The settings that the application gives the service.</summary>
    public static class Context
    {
        public const string NAME = "GDPRClientService";
        public const string KEY__QV_API_APP_SECRET_GDPR = "HashSecretCode";
        public const string KEY__GDPR_SKIP_CONSENT_APPROVAL = "GDPRSkipConsentApproval";
        public const string KEY__CCPA_SKIP_CONSENT_APPROVAL = "CCPASkipConsentApproval";
        public const string KEY__ROLLBACK_TIME_SCALE_VALUE = "RollbackTimeScaleValue";
    }

    public static class API
    {
        public const float HTTP_TIMEOUT__20f = 20;
        public const float HTTP_TIMEOUT__3f = 3;
        public const string ENDPOINT__TOS_ACCEPT = "/accept";
        public const string ENDPOINT__CONSENT_ACCEPT = "/consent/accept";
        public const string ENDPOINT__CONSENT_DENY = "/consent/deny";
        public const string ENDPOINT__CCPA_ACCEPT = "/ccpa/accept";
        public const string ENDPOINT__CCPA_DENY = "/ccpa/deny";
        public const string ENDPOINT__CCPA_DENY_ADJUST = "/ccpa/adjust/delete";
        public const string ENDPOINT__PERSONAL_DATA_SHOW_REQUEST = "/personal-data/show";
        public const string ENDPOINT__PERSONAL_DATA_VERIFY_EMAIL = "/personal-data/verify-email";
        public const string ENDPOINT__PERSONAL_DATA_DELETE_REQUEST = "/personal-data/delete";
        public const string ENDPOINT__GET_TEXT = "/get-text";
        public const string ENDPOINT__GET_LANGUAGE_CONTENT = "/get-language-content";
        public const string ENDPOINT__GET_USER_DATA = "/get-user-data";
        public const string ENDPOINT__GET_LAST_AMENDED_LEGAL = "/legal/amended";

        /// <summary>The address of a real server ends in "/v2".</summary>
        public static string URL_PRODUCTION => Backend.Current.AddressOf("compliance");
    }
}
