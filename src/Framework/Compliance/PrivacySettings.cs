using DialogType = Quorvel.Framework.ComplianceDialogController.DialogType;
using Options = System.Collections.Generic.Dictionary<Quorvel.Framework.DialogOptions, object?>;

namespace Quorvel.Framework;

/// <summary>What players see and change of their answers later, from the privacy settings.</summary>
internal sealed class PrivacySettings(
    ComplianceCanvas canvas, ComplianceStore store, ComplianceReports reports, IAnalyticsService? analytics, ComplianceFunnel funnel, LogWriter logger)
{
    public void Listen(ComplianceDialogController controller)
    {
        controller.OnCCPAResultWithImmediateSync += OnCCPAResultWithImmediateSync;
        controller.OnConsentResultWithImmediateSync += OnConsentResultWithImmediateSync;
    }

    public void Show()
    {
        var hasCanvas = canvas.IsThere();
        if (!ComplianceCanvas.isInternetReachable)
        {
            if (hasCanvas)
                canvas.ShowConnectionError();
            else
                logger.Critical("Internet is not reachable and DialogController is not instantiating.");
            return;
        }
        if (!hasCanvas)
            return;
        canvas.Dialogs.ShowLoading();
        ServiceLocator.Instance.GetService<IRododurididSDKService>().GetPublicIPAndLocation(
            (_, country, location) => ShowSettings(country == ComplianceServiceConsts.CCPA_COUNTRY && location == ComplianceServiceConsts.CCPA_LOCATION),
            () =>
            {
                logger.Debug("Couldn't get ip and location.");
                canvas.Answer(DialogType.Error);
            });
    }

    private void ShowSettings(bool isInCalifornia)
    {
        var (ccpa, gdpr) = (store.CCPAStatus, store.GDPRStatus);
        var skipGDPR = gdpr == ConsentStatus.NO_RESPONSE && !store.ConsentShowedOnce || ComplianceService.IsSkipped(ComplianceServiceConsts.Context.KEY__GDPR_SKIP_CONSENT_APPROVAL);
        var skipCCPA = !isInCalifornia && (ccpa == ConsentStatus.NO_RESPONSE || ComplianceService.IsSkipped(ComplianceServiceConsts.Context.KEY__CCPA_SKIP_CONSENT_APPROVAL));
        canvas.Answer(DialogType.PrivacySettings, new Options
        {
            [DialogOptions.SKIP_CCPA_CONSENT] = skipCCPA,
            [DialogOptions.CCPA_CONSENT_STATUS] = ccpa,
            [DialogOptions.SKIP_GDPR_CONSENT] = skipGDPR,
            [DialogOptions.GDPR_CONSENT_STATUS] = gdpr,
        });
    }

    private void OnConsentResultWithImmediateSync(bool changed, ConsentStatus status)
    {
        if (changed)
        {
            store.GDPRSynced = false;
            store.GDPRStatus = status;
            ComplianceService.Raise(ComplianceServiceConsts.Event.GDPR_CONSENT_CHANGE, ComplianceServiceConsts.Event.GDPR_CONSENT_CHANGE_STATUS, status);
            reports.syncGDPRStatusIfNecessary();
            funnel.sendGDPRClientAnalyticsEvent("change_consent_status", NameOf(status));
        }
        funnel.sendGDPRClientAnalyticsEvent("change_consent_status", "ok");
    }

    private void OnCCPAResultWithImmediateSync(bool changed, ConsentStatus status)
    {
        if (changed)
        {
            store.CCPASynced = false;
            store.CCPAAdjustSynced = false;
            store.CCPAStatus = status;
            ComplianceService.Raise(ComplianceServiceConsts.Event.CCPA_CONSENT_CHANGE, ComplianceServiceConsts.Event.CCPA_CONSENT_CHANGE_STATUS, status);
            reports.syncCCPAStatusIfNecessary();
            reports.syncCCPAStatusWithAdjustIfNecessary();
            setAdjustEnabled(status);
            funnel.sendGDPRClientAnalyticsEvent("change_ccpa_consent_status", NameOf(status));
        }
        funnel.sendGDPRClientAnalyticsEvent("ccpa_consent_notice", "close");
    }

    private static string NameOf(ConsentStatus status) => status == ConsentStatus.ACCEPT ? "consent_on" : "consent_off";

    /// <summary>Whoever opts out is not followed to where they came from either.</summary>
    private void setAdjustEnabled(ConsentStatus status)
    {
        if (analytics?.GetImplementationById("Adjust") is AdjustAdapter adapter)
            adapter.Enable(status != ConsentStatus.DENY);
        else
            logger.Warning("setAdjustEnabled Analytics AdjustAdapter is not found");
    }
}
