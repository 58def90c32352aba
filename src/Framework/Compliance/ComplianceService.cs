/*
 * Runs the privacy check that comes before the game: from stored answers, the locale and, where
 * possible, the server's latest legal version, it works out which dialogs the player must still
 * answer. Awake makes the API adapter, then Start builds the helpers around one shared
 * ComplianceStore and calls Decide. That ends either in completeProcess at once or in a dialog
 * queue, whose results come back through the events bound in Listen and whose end calls
 * completeProcess. BOOT_COMPLETE follows a frame later. Afterwards OnPause can ask for consent
 * when the locale has changed.
 */
using DialogType = Quorvel.Framework.ComplianceDialogController.DialogType;

namespace Quorvel.Framework;

/// <summary>
/// Keeps the player's answers about terms and data, and holds the start of the game until all that must be asked has been
/// answered.
/// </summary>
public sealed class ComplianceService(ComplianceServiceConsts.DeleteDataFromDevice? deleteDataFromDevice = null)
    : AbstractService, IComplianceService
{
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
    private ComplianceFunnel funnel = null!;
    private ComplianceCanvas canvas = null!;
    private PrivacySettings settings = null!;
    private PersonalData personalData = null!;
    private List<string> acceptedLegalVersions = [];
    private string startLocale = "";
    private string currentLocale = "";
    private float rollbackTimeScaleValue = 1;
    private bool isCompleted;

    public void ShowPrivacyPolicySettings() => settings.Show();

    public void OverrideRollbackTimeScaleValue(float i_rollbackValue) => rollbackTimeScaleValue = i_rollbackValue;

    public ConsentStatus GetCCPAConsentStatus() => store.CCPAStatus;

    public ConsentStatus GetGDPRConsentStatus() => store.GDPRStatus;

    public bool IsGDPRApplies() => Compliance.Util.IsEEAUser(currentLocale);

    public bool IsCCPADenied() => GetCCPAConsentStatus() == ConsentStatus.DENY;

    public bool IsAnyComplianceApplies() => IsGDPRApplies() || IsCCPADenied();

    /// <summary>
    /// A CCPA opt-out wins over the GDPR answer. With CCPA DENY the result is DENY even if GDPR is
    /// ACCEPT; with CCPA ACCEPT outside the EEA it is NO_RESPONSE, as neither rule applies.
    /// </summary>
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
        funnel = new ComplianceFunnel(analyticsService, logger);
        // Listen uses settings and personalData, so the canvas may call it only after both are
        // assigned below.
        canvas = new ComplianceCanvas(Listen, funnel, logger);
        settings = new PrivacySettings(canvas, store, reports, analyticsService, funnel, logger);
        personalData = new PersonalData(canvas, store, reports, complianceAPIAdapter, funnel, deleteDataFromDevice);
        // Read before the new locale is stored below, and kept in a field because the server's
        // answer may reach buildDialogQueue after that.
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
        if (!ComplianceCanvas.isInternetReachable || !store.LegalVersionSyncedOnce)
        {
            showDialogueOrCompleteProcess(terms, gdpr, amended: false);
            return;
        }
        // Both callbacks go on to showDialogueOrCompleteProcess, so a failed request counts as no
        // amendment and the start goes on.
        complianceAPIAdapter.GetLastAmendedLegal(reports.Fill(new GetLastAmendedLegalRESTRequest()), (response, _) =>
        {
            // A null, empty or already listed version is not new. With "A" accepted, an answer of
            // "B" is added and brings the notice back, while "A" changes nothing.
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
            canvas.Dialogs.Dequeue();
        else
            completeProcess();
    }

    /// <returns>False when the player need not be asked anything.</returns>
    private bool buildDialogQueue(bool terms, ConsentStatus gdpr, bool amended)
    {
        var noticeNeeded = !terms || startLocale == "";
        var consentNeeded = Compliance.Util.IsEEAUser(currentLocale) && IsConsentOpen(gdpr) && !IsSkipped(ComplianceServiceConsts.Context.KEY__GDPR_SKIP_CONSENT_APPROVAL);
        // The && binds before the ||, so a missing canvas gives false even when a dialog is due,
        // before any flag in the store is changed.
        if (!amended && !noticeNeeded && !consentNeeded || !canvas.IsThere())
            return false;
        var queue = canvas.Dialogs.BuildQueue();
        if (noticeNeeded || amended)
        {
            // Accepted terms without a stored locale mark a player from before locales were kept;
            // a new player has neither and gets the ordinary notice.
            var isExistingPlayer = terms && startLocale == "";
            queue.Add(DialogType.Notice, new Dictionary<DialogOptions, object?>
            {
                [DialogOptions.EXISTING_PLAYER_FIRST_TIME_AFTER_ORVANTA] = isExistingPlayer,
                [DialogOptions.IS_LEGAL_AMENDED_SINCE_CLIENT_ACCEPTS] = amended,
            });
            if (isExistingPlayer)
                store.TermsSynced = false;
            // Taken back until the notice is answered: if the game is closed before that, the next
            // start finds the terms open and asks again.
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
        // NO_RESPONSE with the dialog never answered gives true; ACCEPT with unchanged ad networks
        // gives false; ACCEPT with changed ones gives true, so an earlier answer does not prevent
        // a new question.
        var visible = firstTime && !showedOnce || changed;
        logger.Debug($"GDPRConsent Visibility Status Detection for EEA User: {visible} "
            + $"(First Time = {firstTime}, Showed Once = {showedOnce}), Is Ad Network List Changed : {changed}");
        return visible;
    }

    /// <summary>Opens the gate. What the server has to hear goes its own way.</summary>
    private void completeProcess()
    {
        // Later dialogs empty the queue again, but the game starts only once.
        if (isCompleted)
            return;
        isCompleted = true;
        if (ComplianceCanvas.isInternetReachable)
            reports.SyncAll();
        // While consent is unanswered, say for a player outside the EEA, a later change of locale
        // can still make it due.
        if (!store.ConsentShowedOnce || store.GDPRStatus == ConsentStatus.NO_RESPONSE)
            WatchLocale();
        // The status is read inside the callback, so listeners get the value of the next frame,
        // after the dialog that ended the queue has been hidden.
        SceneAttachment.NextFrame(() => Raise(ComplianceServiceConsts.Event.BOOT_COMPLETE, ComplianceServiceConsts.Event.BOOT_COMPLETE_STATUS, store.GDPRStatus));
    }

    /// <summary>A player who comes to a country that asks for consent is asked when the game comes back.</summary>
    private void WatchLocale()
    {
        const string name = nameof(ApplicationPauseNotifier);
        var place = Scene.Current.FindByName(name) ?? new SceneObject(name);
        (place.Get<ApplicationPauseNotifier>() ?? place.Add<ApplicationPauseNotifier>()).OnApplicationPauseStatus += OnPause;
    }

    /// <summary>
    /// Acts only on the return to the game with a new locale. Terms are passed as true, so with a
    /// previous locale known only consent can be asked. When that dialog is done, completeProcess
    /// returns early and the game does not start twice.
    /// </summary>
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
            canvas.Dialogs.Dequeue();
    }

    private void OnTermOfServiceResult(bool accepted)
    {
        store.TermsAccepted = true;
        // The list holds an amended version by now, and only this write makes it known to the next
        // start.
        if (acceptedLegalVersions.Count > 0)
            store.AcceptedLegalVersions = acceptedLegalVersions;
        funnel.sendGDPRClientAnalyticsEvent("tos_notice", "accept", acceptedLegalVersions.LastOrDefault());
    }

    /// <summary>
    /// Runs before the dialog is hidden and the queue moves on, so completeProcess finds the new
    /// status already stored and marked as unsent when it calls SyncAll.
    /// </summary>
    private void OnConsentResult(bool allowed)
    {
        var status = allowed ? ConsentStatus.ACCEPT : ConsentStatus.DENY;
        store.GDPRStatus = status;
        store.GDPRSynced = false;
        store.ConsentShowedOnce = true;
        adNetworks.setLastReadAdNetworks();
        Raise(ComplianceServiceConsts.Event.GDPR_CONSENT_CHANGE, ComplianceServiceConsts.Event.GDPR_CONSENT_CHANGE_STATUS, status);
        funnel.sendGDPRClientAnalyticsEvent("consent_notice", allowed ? "accept" : "deny");
        // ConsentShowedOnce is stored without a flush, unlike the status, so the data is persisted
        // explicitly at the end.
        store.PersistData();
    }

    /// <summary>
    /// To be called once for each controller: the handlers are added, not replaced, and a second
    /// call would run them twice.
    /// </summary>
    private void Listen(ComplianceDialogController controller)
    {
        controller.OnQueueCompleted += completeProcess;
        controller.OnTermOfServiceResult += OnTermOfServiceResult;
        controller.OnConsentResult += OnConsentResult;
        settings.Listen(controller);
        personalData.Listen(controller);
    }

    /// <summary>
    /// The status travels as its number, so listeners get 2 for DENY.
    /// </summary>
    internal static void Raise(string name, string key, ConsentStatus status) => EventDispatcher.DispatchEvent(
        name, new Dictionary<string, object?> { [key] = (int)status, ["sdk_version"] = ComplianceServiceConsts.SDK_VERSION });

    internal static bool IsSkipped(string key) => Context.GetInstance().GetData(ComplianceServiceConsts.Context.NAME, key, false);

    private void ReadRollbackTimeScale()
    {
        var context = Context.GetInstance();
        if (!context.ContainsData(ComplianceServiceConsts.Context.NAME, ComplianceServiceConsts.Context.KEY__ROLLBACK_TIME_SCALE_VALUE))
            logger.Warning("Context has not been initialised with rollback time scale value. It will be set to 1f.");
        rollbackTimeScaleValue = context.GetData(ComplianceServiceConsts.Context.NAME, ComplianceServiceConsts.Context.KEY__ROLLBACK_TIME_SCALE_VALUE, 1f);
    }
}
