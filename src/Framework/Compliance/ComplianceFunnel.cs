using DialogType = Quorvel.Framework.ComplianceDialogController.DialogType;

namespace Quorvel.Framework;

/// <summary>Tells the analytics how far players come in the privacy dialogs.</summary>
internal sealed class ComplianceFunnel(IAnalyticsService? analytics, LogWriter logger)
{
    public void Listen(ComplianceDialogController controller)
    {
        controller.OnShow += OnShow;
        controller.OnHide += OnHide;
    }

    public void sendGDPRClientAnalyticsEvent(string type, string step, string? legalVersion = null)
    {
        if (analytics == null)
        {
            logger.Critical("Service dependency did not work");
            return;
        }
        var data = new Dictionary<string, object?> { ["type"] = type, ["step"] = step, ["sdk_version"] = ComplianceServiceConsts.SDK_VERSION };
        if (!string.IsNullOrEmpty(legalVersion))
            data["legal_version"] = legalVersion;
        analytics.TrackEvent("gdpr_funnel", data);
    }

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
}
