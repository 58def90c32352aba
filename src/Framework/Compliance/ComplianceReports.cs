using System.Globalization;

namespace Quorvel.Framework;

/// <summary>
/// Brings the player's answers to the privacy server. What does not arrive stays marked and goes again at the next start;
/// nobody waits for it.
/// </summary>
internal sealed class ComplianceReports(ComplianceStore store, IUserService user, IComplianceAPIAdapter api, LogWriter logger)
{
    /// <summary>Everything that the server does not know yet.</summary>
    public void SyncAll()
    {
        // A player who could not be shown the terms has not accepted them.
        if (!store.TermsSynced && !store.TermsAccepted)
            return;
        if (store.TermsSynced)
        {
            SyncConsent();
            return;
        }
        api.AcceptToS(Fill(new AcceptToSRESTRequest()), (_, _) =>
        {
            store.TermsSynced = true;
            SyncConsent();
        }, (_, _) => logger.Warning("AcceptToSRESTRequest sync wasn't successful."));
    }

    public void syncGDPRStatusIfNecessary()
    {
        if (store.GDPRSynced)
            return;
        var (status, choice) = (store.GDPRStatus, store.GDPRChoices);
        logger.Debug($"[GDPR] Syncing GDPRConsent Status : {status}");
        if (status == ConsentStatus.ACCEPT)
            api.AcceptConsent(Fill(new AcceptConsentRESTRequest { Locale = store.LastLocale }), Synced, Failed("AcceptConsent"));
        else if (status == ConsentStatus.DENY)
            api.DenyConsent(Fill(new DenyConsentRESTRequest { Locale = store.LastLocale }), Synced, Failed("DenyConsent"));

        void Synced(QVRESTBaseResponse response, string text)
        {
            logger.Debug($"[GDPR] {NameOf(status)} GDPRConsent Sync Succeed");
            store.GDPRSynced = choice == store.GDPRChoices;
        }
    }

    public void syncCCPAStatusIfNecessary()
    {
        if (store.CCPASynced)
            return;
        var (status, choice) = (store.CCPAStatus, store.CCPAChoices);
        logger.Info($"Syncing CCPA Status : {status}");
        if (status == ConsentStatus.ACCEPT)
            api.AcceptCCPA(Fill(new CCPAStatusRESTRequest()), Synced, Failed("Accept CCPA"));
        else if (status == ConsentStatus.DENY)
            api.DenyCCPA(Fill(new CCPAStatusRESTRequest()), Synced, Failed("Deny CCPA"));

        void Synced(QVRESTBaseResponse response, string text)
        {
            logger.Debug($"[GDPR] {NameOf(status)} CCPA Sync Succeed");
            store.CCPASynced = choice == store.CCPAChoices;
        }
    }

    /// <summary>Only an opt-out concerns the attribution partner.</summary>
    public void syncCCPAStatusWithAdjustIfNecessary()
    {
        if (store.CCPAAdjustSynced)
            return;
        var status = store.CCPAStatus;
        logger.Info($"Syncing Deny CCPA Adjust: {status}");
        if (status != ConsentStatus.DENY)
            return;
        api.DenyCCPAAdjust(Fill(new CCPAStatusAdjustRESTRequest { IDFA = user.GetIDFA() }), (_, _) =>
        {
            logger.Debug("[GDPR] Deny CCPA Adjust Sync Succeed");
            store.CCPAAdjustSynced = true;
        }, Failed("Deny CCPA Adjust"));
    }

    /// <summary>Says in a request which application asks, for whom, and in what language.</summary>
    public T Fill<T>(T request) where T : ComplianceRESTRequest
    {
        request.AppID = CoreAppHelper.QVApp.AppID;
        request.AppVersion = CoreAppHelper.QVApp.AppVersion;
        request.Platform = CoreAppHelper.QVApp.PlatformStr;
        request.SDKVersion = ComplianceServiceConsts.SDK_VERSION;
        request.UserID = user.GetUserID();
        request.Language = App.Language;
        return request;
    }

    private static string NameOf(ConsentStatus status) => status == ConsentStatus.ACCEPT ? "Accept" : "Deny";

    private ComplianceServiceConsts.InternalPostStatusErrorHandler Failed(string what) => (_, _) => logger.Warning($"{what} sync failed.");

    private void SyncConsent()
    {
        syncGDPRStatusIfNecessary();
        syncCCPAStatusIfNecessary();
        syncCCPAStatusWithAdjustIfNecessary();
        if (!store.LegalVersionSyncedOnce)
            syncLegalVersionOnce();
    }

    private void syncLegalVersionOnce() => api.GetLastAmendedLegal(Fill(new GetLastAmendedLegalRESTRequest()), (response, _) =>
    {
        store.LegalVersionSyncedOnce = true;
        if (((GetLastAmendedLegalRESTResponse)response).Version is { Length: > 0 } version && !store.AcceptedLegalVersions.Contains(version))
            handleLegalVersionSyncAction(version);
    }, (_, _) => logger.Warning("GetLastAmendedLegal sync wasn't successful."));

    /// <summary>Whoever accepted the terms after they had last changed need not be asked again.</summary>
    private void handleLegalVersionSyncAction(string version) => api.GetUserData(Fill(new GetUserDataRESTRequest()), (response, _) =>
    {
        if (((UserDataRESTResponse)response).Value("policyAcceptedTime") is not { } text || !WasAcceptedAfter(version, text))
            return;
        store.AcceptedLegalVersions = [.. store.AcceptedLegalVersions, version];
        logger.Debug($"Accept Time for TOS is later than version, it will be updated. Accept Time:{text}");
    }, (_, _) => logger.Warning("GetUserData couldn't fetch.'"));

    private static bool WasAcceptedAfter(string version, string time)
    {
        const DateTimeStyles utc = DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal;
        return DateTime.TryParse(time, CultureInfo.InvariantCulture, utc, out var accepted)
            && long.TryParse(version, CultureInfo.InvariantCulture, out var published)
            && published < TimeUtils.ToEpochSeconds(accepted);
    }
}
