using Hollowmarch.Engine;
using DialogType = Quorvel.Framework.ComplianceDialogController.DialogType;

namespace Quorvel.Framework;

/// <summary>What players do from the privacy settings: change their answers, see their data, delete it.</summary>
public sealed partial class ComplianceService
{
    public void ShowPrivacyPolicySettings()
    {
        var hasCanvas = HasCanvas();
        if (!isInternetReachable)
        {
            if (hasCanvas)
                ShowConnectionError();
            else
                logger.Critical("Internet is not reachable and DialogController is not instantiating.");
            return;
        }
        if (!hasCanvas)
            return;
        dialogController!.ShowLoading();
        ServiceLocator.Instance.GetService<IRododurididSDKService>().GetPublicIPAndLocation(
            (_, country, location) => ShowSettings(country == ComplianceServiceConsts.CCPA_COUNTRY && location == ComplianceServiceConsts.CCPA_LOCATION),
            () =>
            {
                logger.Debug("Couldn't get ip and location.");
                Answer(DialogType.Error);
            });
    }

    private void ShowSettings(bool isInCalifornia)
    {
        var (ccpa, gdpr) = (store.CCPAStatus, store.GDPRStatus);
        var skipGDPR = gdpr == ConsentStatus.NO_RESPONSE && !store.ConsentShowedOnce || IsSkipped(ComplianceServiceConsts.Context.KEY__GDPR_SKIP_CONSENT_APPROVAL);
        var skipCCPA = !isInCalifornia && (ccpa == ConsentStatus.NO_RESPONSE || IsSkipped(ComplianceServiceConsts.Context.KEY__CCPA_SKIP_CONSENT_APPROVAL));
        Answer(DialogType.PrivacySettings, new Dictionary<DialogOptions, object?>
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
            Raise(ComplianceServiceConsts.Event.GDPR_CONSENT_CHANGE, ComplianceServiceConsts.Event.GDPR_CONSENT_CHANGE_STATUS, status);
            reports.syncGDPRStatusIfNecessary();
            sendGDPRClientAnalyticsEvent("change_consent_status", NameOf(status));
        }
        sendGDPRClientAnalyticsEvent("change_consent_status", "ok");
    }

    private void OnCCPAResultWithImmediateSync(bool changed, ConsentStatus status)
    {
        if (changed)
        {
            store.CCPASynced = false;
            store.CCPAAdjustSynced = false;
            store.CCPAStatus = status;
            Raise(ComplianceServiceConsts.Event.CCPA_CONSENT_CHANGE, ComplianceServiceConsts.Event.CCPA_CONSENT_CHANGE_STATUS, status);
            reports.syncCCPAStatusIfNecessary();
            reports.syncCCPAStatusWithAdjustIfNecessary();
            setAdjustEnabled(status);
            sendGDPRClientAnalyticsEvent("change_ccpa_consent_status", NameOf(status));
        }
        sendGDPRClientAnalyticsEvent("ccpa_consent_notice", "close");
    }

    private static string NameOf(ConsentStatus status) => status == ConsentStatus.ACCEPT ? "consent_on" : "consent_off";

    /// <summary>Whoever opts out is not followed to where they came from either.</summary>
    private void setAdjustEnabled(ConsentStatus status)
    {
        if (analyticsService?.GetImplementationById("Adjust") is { } adapter)
            adapter.Enable(status != ConsentStatus.DENY);
        else
            logger.Warning("setAdjustEnabled Analytics AdjustAdapter is not found");
    }

    private void OnShowMyDataRequest()
    {
        if (!ConnectionErrorOccured())
            NextFrame(() => dialogController!.ShowDialog(DialogType.ShowMyData));
    }

    private void OnShowMyData(string email)
    {
        if (ConnectionErrorOccured())
            return;
        dialogController!.ShowLoading();
        complianceAPIAdapter.ShowPersonalDataRequest(reports.Fill(new ShowPersonalDataRequestRESTRequest { Email = email }),
            (_, _) => AskForCode(email), (_, _) => Answer(DialogType.Error));
        sendGDPRClientAnalyticsEvent("show_my_data", "submit_email");
    }

    /// <summary>The player has a code already. Without their address the server may know it.</summary>
    private void OnRequestCode(string? email)
    {
        sendGDPRClientAnalyticsEvent("show_my_data", "enter_code");
        if (email != null)
        {
            NextFrame(() => AskForCode(email));
            return;
        }
        dialogController!.ShowLoading();
        complianceAPIAdapter.GetUserData(reports.Fill(new GetUserDataRESTRequest()), (response, _) =>
        {
            var data = (UserDataRESTResponse)response;
            if (data.Value("email") is not { } known)
                Answer(DialogType.ShowMyData, new Dictionary<DialogOptions, object?> { [DialogOptions.SHOW_ENTER_EMAIL_ERROR] = true });
            else if (data.Value("emailIsVerified") == "true")
                Answer(DialogType.Success);
            else
                AskForCode(known);
        }, (_, _) => Answer(DialogType.Error));
    }

    private void OnRequestNewCode(string email)
    {
        sendGDPRClientAnalyticsEvent("show_my_data", "request_new_code");
        NextFrame(() => dialogController!.ShowDialog(DialogType.ShowMyData));
    }

    private void OnConfirmation(string email, string code)
    {
        if (ConnectionErrorOccured())
            return;
        dialogController!.ShowLoading();
        complianceAPIAdapter.VerifyEmailForShowPersonalData(
            reports.Fill(new VerifyEmailForShowPersonalDataRESTRequest { Email = email, EmailVerificationCode = code }),
            (_, _) => Answer(DialogType.Success), (_, _) => Answer(DialogType.Error));
        sendGDPRClientAnalyticsEvent("show_my_data", "submit_code");
    }

    private void AskForCode(string email) =>
        Answer(DialogType.Confirmation, new Dictionary<DialogOptions, object?> { [DialogOptions.CONFIRMATION_EMAIL] = email });

    private void OnDeleteDataRequest(bool confirmed)
    {
        if (!confirmed || ConnectionErrorOccured())
            return;
        sendGDPRClientAnalyticsEvent("delete_my_data", "confirm_first");
        NextFrame(() => dialogController!.ShowDialog(DialogType.DeleteMyDataConfirmation));
    }

    private void OnDeleteDataConfirmedRequest(bool confirmed)
    {
        if (!confirmed || ConnectionErrorOccured())
            return;
        dialogController!.ShowLoading();
        complianceAPIAdapter.DeletePersonalDataRequest(reports.Fill(new DeletePersonalDataRequestRESTRequest
        {
            Locale = store.LastLocale,
            ToSStatus = store.TermsAccepted,
            GDPRStatus = store.GDPRStatus switch { ConsentStatus.ACCEPT => true, ConsentStatus.DENY => false, _ => null },
        }), (_, _) => DeleteFromDevice(), (_, _) => Answer(DialogType.Error));
    }

    /// <summary>The application may need several tries. The farewell comes when everything is gone.</summary>
    private void DeleteFromDevice()
    {
        store.TermsAccepted = false;
        store.GDPRStatus = ConsentStatus.NO_RESPONSE;
        sendGDPRClientAnalyticsEvent("delete_my_data", "confirm_second");
        dialogController!.HideLoading();
        if (deleteDataFromDevice != null)
            deleteDataFromDevice(SayFarewell);
        else
            SayFarewell();
    }

    private void SayFarewell()
    {
        SceneAttachment.AttachCoroutine(End());
        NextFrame(() => dialogController!.ShowDialog(DialogType.DeletedData));

        static IEnumerator<Wait?> End()
        {
            yield return Wait.Seconds(ComplianceServiceConsts.WAIT_TIME_BEFORE_CLOSE);
            App.Quit();
        }
    }

    private void OnDeletedDataResult()
    {
        if (ConnectionErrorOccured())
            return;
        sendGDPRClientAnalyticsEvent("delete_my_data", "ok");
        App.Quit();
    }

    /// <summary>Shows what came of something that the player had to wait for.</summary>
    private void Answer(DialogType dialog, IReadOnlyDictionary<DialogOptions, object?>? options = null)
    {
        dialogController!.ShowDialog(dialog, options);
        dialogController.HideLoading();
    }
}
