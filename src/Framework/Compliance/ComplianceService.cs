using Hollowmarch.Engine;
using DialogType = Quorvel.Framework.ComplianceDialogController.DialogType;

namespace Quorvel.Framework;

/// <summary>
/// Keeps the player's answers about terms and data, and holds the start of the game until all that must be asked has been
/// answered. Its other file holds what the player can do later, from the privacy settings.
/// </summary>
public sealed partial class ComplianceService(ComplianceServiceConsts.DeleteDataFromDevice? deleteDataFromDevice = null)
    : AbstractService, IComplianceService
{
    private const string CanvasName = "ComplianceCanvas";

    [ServiceDependency(typeof(IPersistencyService))]
    private readonly IPersistencyService persistencyService = null!;

    [ServiceDependency(typeof(IUserService))]
    private readonly IUserService userService = null!;

    [ServiceDependency(typeof(IAnalyticsService))]
    private readonly IAnalyticsService analyticsService = null!;

    private IComplianceAPIAdapter complianceAPIAdapter = null!;
    private ComplianceStore store = null!;
    private ComplianceReports reports = null!;
    private AdNetworks adNetworks = null!;
    private ComplianceDialogController? dialogController;
    private List<string> acceptedLegalVersions = [];
    private string startLocale = "";
    private string currentLocale = "";
    private float rollbackTimeScaleValue = 1;
    private bool isCompleted;

    private static bool isInternetReachable => Backend.Current.Network != NetworkState.None;

    public void OverrideRollbackTimeScaleValue(float i_rollbackValue) => rollbackTimeScaleValue = i_rollbackValue;

    public ConsentStatus GetCCPAConsentStatus() => store.CCPAStatus;

    public ConsentStatus GetGDPRConsentStatus() => store.GDPRStatus;

    public bool IsGDPRApplies() => Compliance.Util.IsEEAUser(currentLocale);

    public bool IsCCPADenied() => GetCCPAConsentStatus() == ConsentStatus.DENY;

    public bool IsAnyComplianceApplies() => IsGDPRApplies() || IsCCPADenied();

    public ConsentStatus GetCurrentComplianceConsentStatus() =>
        IsCCPADenied() ? GetCCPAConsentStatus() : IsGDPRApplies() ? GetGDPRConsentStatus() : ConsentStatus.NO_RESPONSE;

    public override void Awake() => complianceAPIAdapter = new QuorvelComplianceAPIAdapter();

    public override void Start()
    {
        if (persistencyService == null || userService == null)
        {
            logger.Critical("Service dependency did not work");
            return;
        }
        store = new ComplianceStore(persistencyService);
        reports = new ComplianceReports(store, userService, complianceAPIAdapter, logger);
        adNetworks = new AdNetworks(store, logger);
        startLocale = store.OriginalLocale;
        currentLocale = AppSettings.CurrentLocale;
        acceptedLegalVersions = store.AcceptedLegalVersions;
        Translator.SwitchTranslationViaSystemLanguage(App.Language);
        ReadRollbackTimeScale();
        Decide(store.TermsAccepted, store.GDPRStatus);
        if (startLocale != currentLocale)
            store.OriginalLocale = currentLocale;
        store.LastLocale = currentLocale;
    }

    /// <summary>Only a server that has answered before is worth waiting for.</summary>
    private void Decide(bool terms, ConsentStatus gdpr)
    {
        if (!isInternetReachable || !store.LegalVersionSyncedOnce)
        {
            showDialogueOrCompleteProcess(terms, gdpr, amended: false);
            return;
        }
        complianceAPIAdapter.GetLastAmendedLegal(reports.Fill(new GetLastAmendedLegalRESTRequest()), (response, _) =>
        {
            var isNew = ((GetLastAmendedLegalRESTResponse)response).Version is { Length: > 0 } version && !acceptedLegalVersions.Contains(version);
            if (isNew)
                acceptedLegalVersions.Add(((GetLastAmendedLegalRESTResponse)response).Version!);
            showDialogueOrCompleteProcess(terms, gdpr, isNew);
        }, (error, _) =>
        {
            logger.Info($"Couldn't fetch last amended legal version from server. Error response: {error}");
            showDialogueOrCompleteProcess(terms, gdpr, amended: false);
        });
    }

    private void showDialogueOrCompleteProcess(bool terms, ConsentStatus gdpr, bool amended)
    {
        if (buildDialogQueue(terms, gdpr, amended))
            dialogController!.Dequeue();
        else
            completeProcess();
    }

    /// <returns>False when the player need not be asked anything.</returns>
    private bool buildDialogQueue(bool terms, ConsentStatus gdpr, bool amended)
    {
        var noticeNeeded = !terms || startLocale == "";
        var consentNeeded = Compliance.Util.IsEEAUser(currentLocale) && IsConsentOpen(gdpr) && !IsSkipped(ComplianceServiceConsts.Context.KEY__GDPR_SKIP_CONSENT_APPROVAL);
        if (!amended && !noticeNeeded && !consentNeeded || !HasCanvas())
            return false;
        var queue = dialogController!.BuildQueue();
        if (noticeNeeded || amended)
        {
            var isExistingPlayer = terms && startLocale == "";
            queue.Add(DialogType.Notice, new Dictionary<DialogOptions, object?>
            {
                [DialogOptions.EXISTING_PLAYER_FIRST_TIME_AFTER_ORVANTA] = isExistingPlayer,
                [DialogOptions.IS_LEGAL_AMENDED_SINCE_CLIENT_ACCEPTS] = amended,
            });
            if (isExistingPlayer)
                store.TermsSynced = false;
            if (amended)
                store.TermsAccepted = false;
        }
        if (consentNeeded)
            queue.Add(DialogType.GDPRConsent, new Dictionary<DialogOptions, object?> { [DialogOptions.SHOW_WITH_ALLOW_DENY] = true });
        return true;
    }

    private bool IsConsentOpen(ConsentStatus gdpr)
    {
        var (firstTime, showedOnce) = (gdpr == ConsentStatus.NO_RESPONSE, store.ConsentShowedOnce);
        var changed = adNetworks.isAdNetworksChanged();
        var visible = firstTime && !showedOnce || changed;
        logger.Debug($"GDPRConsent Visibility Status Detection for EEA User: {visible} "
            + $"(First Time = {firstTime}, Showed Once = {showedOnce}), Is Ad Network List Changed : {changed}");
        return visible;
    }

    /// <summary>Opens the gate. What the server has to hear goes its own way.</summary>
    private void completeProcess()
    {
        isCompleted = true;
        dialogController?.OnQueueCompleted -= completeProcess;
        if (isInternetReachable)
            reports.SyncAll();
        if (!store.ConsentShowedOnce || store.GDPRStatus == ConsentStatus.NO_RESPONSE)
            WatchLocale();
        NextFrame(() => Raise(ComplianceServiceConsts.Event.BOOT_COMPLETE, ComplianceServiceConsts.Event.BOOT_COMPLETE_STATUS, store.GDPRStatus));
    }

    /// <summary>A player who comes to a country that asks for consent is asked when the game comes back.</summary>
    private void WatchLocale()
    {
        const string name = nameof(ApplicationPauseNotifier);
        var place = Scene.Current.FindByName(name) ?? new SceneObject(name);
        (place.Get<ApplicationPauseNotifier>() ?? place.Add<ApplicationPauseNotifier>()).OnApplicationPauseStatus += OnPause;
    }

    private void OnPause(bool paused)
    {
        var locale = AppSettings.CurrentLocale;
        if (paused || locale == currentLocale)
            return;
        startLocale = currentLocale;
        currentLocale = locale;
        store.LastLocale = currentLocale;
        store.OriginalLocale = startLocale;
        if (buildDialogQueue(terms: true, store.GDPRStatus, amended: false))
            dialogController!.Dequeue();
    }

    private void OnTermOfServiceResult(bool accepted)
    {
        store.TermsAccepted = true;
        if (acceptedLegalVersions.Count > 0)
            store.AcceptedLegalVersions = acceptedLegalVersions;
        sendGDPRClientAnalyticsEvent("tos_notice", "accept", acceptedLegalVersions.LastOrDefault());
    }

    private void OnConsentResult(bool allowed)
    {
        var status = allowed ? ConsentStatus.ACCEPT : ConsentStatus.DENY;
        store.GDPRStatus = status;
        store.GDPRSynced = false;
        store.ConsentShowedOnce = true;
        adNetworks.setLastReadAdNetworks();
        Raise(ComplianceServiceConsts.Event.GDPR_CONSENT_CHANGE, ComplianceServiceConsts.Event.GDPR_CONSENT_CHANGE_STATUS, status);
        sendGDPRClientAnalyticsEvent("consent_notice", allowed ? "accept" : "deny");
        store.PersistData();
    }

    /// <summary>
    /// The application builds the canvas as a template. That takes a while, so a start that asks nothing goes without it.
    /// </summary>
    private bool HasCanvas()
    {
        if (dialogController.Exists())
            return true;
        const string special = $"GDPRAssets/{CanvasName}_Spec";
        var path = Templates.Has(special) ? special : CanvasName;
        if (!Templates.Has(path))
        {
            logger.Debug($"No Resources found as {CanvasName}");
            return false;
        }
        dialogController = Templates.Load(path)!.Instantiate().Need<ComplianceDialogController>();
        Listen(dialogController);
        return true;
    }

    private void Listen(ComplianceDialogController controller)
    {
        // Later dialogs empty the queue again, but the game starts only once.
        if (!isCompleted)
            controller.OnQueueCompleted += completeProcess;
        controller.OnTermOfServiceResult += OnTermOfServiceResult;
        controller.OnConsentResult += OnConsentResult;
        controller.OnShowMyData += OnShowMyData;
        controller.OnConfirmation += OnConfirmation;
        controller.OnRequestCode += OnRequestCode;
        controller.OnRequestNewCode += OnRequestNewCode;
        controller.OnShowMyDataRequest += OnShowMyDataRequest;
        controller.OnDeleteDataRequest += OnDeleteDataRequest;
        controller.OnDeleteDataConfirmedRequest += OnDeleteDataConfirmedRequest;
        controller.OnCCPAResultWithImmediateSync += OnCCPAResultWithImmediateSync;
        controller.OnConsentResultWithImmediateSync += OnConsentResultWithImmediateSync;
        controller.OnShow += OnShow;
        controller.OnHide += OnHide;
        controller.OnPrivacyPolicyOpenRequest += _ => OpenPage("/privacy/policy");
        controller.OnTermsOfServiceOpenRequest += _ => OpenPage("/legal/terms-of-service", () => sendGDPRClientAnalyticsEvent("tos_notice", "terms_of_services"));
        controller.OnDeletedDataResult += OnDeletedDataResult;
        controller.OnQuorvelPrivacyPolicyOpenRequest += _ => OpenPage("/privacy/policy");
        controller.OnLegalAdsOpenRequest += _ => OpenPage("/legal/ads");
    }

    private void OpenPage(string path, Action? before = null)
    {
        if (ConnectionErrorOccured())
            return;
        before?.Invoke();
        var asking = dialogController!.CurrentDialogType;
        Backend.Current.OpenPage(path, onFailed: () =>
        {
            // Whoever has answered meanwhile is playing.
            if (!IsQuestion(asking) || dialogController.CurrentDialogType == asking)
                Interrupt(() => dialogController.ShowDialog(DialogType.Error));
        });
    }

    /// <summary>Tells the player when there is no network.</summary>
    private bool ConnectionErrorOccured()
    {
        if (isInternetReachable)
            return false;
        Interrupt(ShowConnectionError);
        return true;
    }

    /// <summary>A question that is open comes back after the error.</summary>
    private void Interrupt(Action showError) => NextFrame(() =>
    {
        if (IsQuestion(dialogController!.CurrentDialogType))
            dialogController.PromoteCurrentIntoQueue();
        showError();
    });

    private static bool IsQuestion(DialogType dialog) => dialog is DialogType.Notice or DialogType.CCPAConsent or DialogType.GDPRConsent;

    private void ShowConnectionError() =>
        dialogController!.ShowDialog(DialogType.Error, new Dictionary<DialogOptions, object?> { [DialogOptions.CONNECTION_ERROR] = true });

    private void OnShow(DialogType dialog)
    {
        var type = dialog switch
        {
            DialogType.Notice => "tos_notice",
            DialogType.CCPAConsent => "ccpa_consent_notice",
            DialogType.CCPAConsentConfirmation => "ccpa_consent_confirmation",
            DialogType.GDPRConsent => "consent_notice",
            DialogType.PrivacySettings => "privacy_settings",
            DialogType.ShowMyData => "show_my_data",
            DialogType.DeleteMyData => "delete_my_data",
            _ => null,
        };
        if (type != null)
            sendGDPRClientAnalyticsEvent(type, "visible");
    }

    private void OnHide(DialogType dialog, bool closeAction)
    {
        if (closeAction && dialog is (DialogType.PrivacySettings or DialogType.Error))
            sendGDPRClientAnalyticsEvent(dialog == DialogType.Error ? "error" : "privacy_settings", "close");
    }

    private void sendGDPRClientAnalyticsEvent(string type, string step, string? legalVersion = null)
    {
        if (analyticsService == null)
        {
            logger.Critical("Service dependency did not work");
            return;
        }
        var data = new Dictionary<string, object?> { ["type"] = type, ["step"] = step, ["sdk_version"] = ComplianceServiceConsts.SDK_VERSION };
        if (!string.IsNullOrEmpty(legalVersion))
            data["legal_version"] = legalVersion;
        analyticsService.TrackEvent("gdpr_funnel", data);
    }

    private static void Raise(string name, string key, ConsentStatus status) => EventDispatcher.DispatchEvent(
        name, new Dictionary<string, object?> { [key] = (int)status, ["sdk_version"] = ComplianceServiceConsts.SDK_VERSION });

    /// <summary>The dialog that raised an event is hidden after it, so an answer to the event waits for that.</summary>
    private static void NextFrame(Action action)
    {
        SceneAttachment.AttachCoroutine(Steps());

        IEnumerator<Wait?> Steps()
        {
            yield return null;
            action();
        }
    }

    private static bool IsSkipped(string key) => Context.GetInstance().GetData(ComplianceServiceConsts.Context.NAME, key, false);

    private void ReadRollbackTimeScale()
    {
        var context = Context.GetInstance();
        if (!context.ContainsData(ComplianceServiceConsts.Context.NAME, ComplianceServiceConsts.Context.KEY__ROLLBACK_TIME_SCALE_VALUE))
            logger.Warning("Context has not been initialised with rollback time scale value. It will be set to 1f.");
        rollbackTimeScaleValue = context.GetData(ComplianceServiceConsts.Context.NAME, ComplianceServiceConsts.Context.KEY__ROLLBACK_TIME_SCALE_VALUE, 1f);
    }
}
