namespace Quorvel.Framework;

/// <summary>Tells the social network when the player does not want their data sold, and when they allow it again.</summary>
public sealed class FacebookCoreCCPAListenerService(ISocialSdk sdk) : AbstractService
{
    public const string DB_KEY_CCPA_APPLIES = "IS_CCPA_APPLIES_CORE";

    /// <summary>The blank at the end belongs to the key.</summary>
    public const string DB_KEY_CCPA_INITIAL_VALUE_SENT = "INITIAL_CCPA_STATUS_LDU_SET ";
    public const int DEFAULT_CCPA_COUNTRY = 1;
    public const int DEFAULT_CCPA_STATE = 1000;

    private const string ConsentChange = "ccpa-consent-change";

    [ServiceDependency(typeof(IComplianceService))]
    private readonly IComplianceService complianceService = null!;

    [ServiceDependency(typeof(IPersistencyService))]
    private readonly IPersistencyService persistencyService = null!;

    public override void Awake() => EventDispatcher.AddEventListener(ConsentChange, OnConsentChange);

    public override void Destroy() => EventDispatcher.RemoveEventListener(ConsentChange, OnConsentChange);

    /// <summary>The first login tells the network how things stand; from then on it hears of changes.</summary>
    public void RunPostFacebookInit()
    {
        if (persistencyService.GetBool(DB_KEY_CCPA_INITIAL_VALUE_SENT, false))
            return;
        logger.Info("[FacebookCCPA] Running post Facebook Init for LDU activation.");
        TellConsent();
        persistencyService.SetBool(DB_KEY_CCPA_INITIAL_VALUE_SENT, true);
    }

    private void OnConsentChange(string eventType, IReadOnlyDictionary<string, object?>? payload) => TellConsent();

    private void TellConsent()
    {
        if (!IsAnythingToTell())
            return;
        switch (complianceService.GetCCPAConsentStatus())
        {
            case ConsentStatus.DENY:
                logger.Info($"[FacebookCCPA] CCPA consent is Denied. Activating Facebook LDU. Country: {DEFAULT_CCPA_COUNTRY}, State: {DEFAULT_CCPA_STATE}");
                if (sdk.IsInitialized)
                    sdk.SetDataProcessingOptions(["LDU"], DEFAULT_CCPA_COUNTRY, DEFAULT_CCPA_STATE);
                break;
            case ConsentStatus.ACCEPT:
                logger.Info("[FacebookCCPA] CCPA consent is Accepted. Disabling Facebook LDU.");
                if (sdk.IsInitialized)
                    sdk.SetDataProcessingOptions([]);
                break;
            default:
                logger.Info("[FacebookCCPA] CCPA consent is NOT asked to user or is Facebook framework initialized before Compliance Framework?");
                break;
        }
    }

    /// <summary>While the player refuses, and once more when they no longer do.</summary>
    private bool IsAnythingToTell()
    {
        var isDenied = complianceService.IsCCPADenied();
        var wasDenied = persistencyService.GetBool(DB_KEY_CCPA_APPLIES, false);
        if (isDenied != wasDenied)
            persistencyService.SetBool(DB_KEY_CCPA_APPLIES, isDenied, flush: true);
        return isDenied || wasDenied;
    }
}
