/*
 * Carries out the player's requests to see or delete their data, driven by the controller events
 * that Listen subscribes to. Showing data goes from an address to a code and then to Success.
 * Deleting takes two confirmations, then the server request, then the clean-up on the device, and
 * ends with the farewell and quitting. Server requests show the loading display first, and their
 * callbacks lead on to the next dialog or to Error.
 */
using DialogType = Quorvel.Framework.ComplianceDialogController.DialogType;
using Options = System.Collections.Generic.Dictionary<Quorvel.Framework.DialogOptions, object?>;

namespace Quorvel.Framework;

/// <summary>Shows players what is known of them, or deletes it.</summary>
internal sealed class PersonalData(
    ComplianceCanvas canvas, ComplianceStore store, ComplianceReports reports, IComplianceAPIAdapter api, ComplianceFunnel funnel,
    ComplianceServiceConsts.DeleteDataFromDevice? deleteDataFromDevice)
{
    /// <summary>
    /// Call it once per controller: a second call would run the handlers twice and send requests
    /// twice.
    /// </summary>
    public void Listen(ComplianceDialogController controller)
    {
        controller.OnShowMyData += OnShowMyData;
        controller.OnConfirmation += OnConfirmation;
        controller.OnRequestCode += OnRequestCode;
        controller.OnRequestNewCode += OnRequestNewCode;
        controller.OnShowMyDataRequest += OnShowMyDataRequest;
        controller.OnDeleteDataRequest += OnDeleteDataRequest;
        controller.OnDeleteDataConfirmedRequest += OnDeleteDataConfirmedRequest;
        controller.OnDeletedDataResult += OnDeletedDataResult;
    }

    private void OnShowMyDataRequest()
    {
        if (!canvas.ConnectionErrorOccured())
            canvas.ShowNext(DialogType.ShowMyData);
    }

    private void OnShowMyData(string email)
    {
        if (canvas.ConnectionErrorOccured())
            return;
        canvas.Dialogs.ShowLoading();
        api.ShowPersonalDataRequest(reports.Fill(new ShowPersonalDataRequestRESTRequest { Email = email }),
            (_, _) => AskForCode(email), (_, _) => canvas.Answer(DialogType.Error));
        // Sent once the request is under way, whatever its outcome.
        funnel.sendGDPRClientAnalyticsEvent("show_my_data", "submit_email");
    }

    /// <summary>The player has a code already. Without their address the server may know it.</summary>
    private void OnRequestCode(string? email)
    {
        funnel.sendGDPRClientAnalyticsEvent("show_my_data", "enter_code");
        if (email != null)
        {
            // The address is at hand, so no server request or loading display is needed.
            SceneAttachment.NextFrame(() => AskForCode(email));
            return;
        }
        canvas.Dialogs.ShowLoading();
        api.GetUserData(reports.Fill(new GetUserDataRESTRequest()), (response, _) =>
        {
            var data = (UserDataRESTResponse)response;
            // Three outcomes: no known address leads back to ShowMyData with its error, an address
            // already verified goes straight to Success, and an unverified one leads to the code
            // dialog.
            if (data.Value("email") is not { } known)
                canvas.Answer(DialogType.ShowMyData, new Options { [DialogOptions.SHOW_ENTER_EMAIL_ERROR] = true });
            else if (data.Value("emailIsVerified") == "true")
                canvas.Answer(DialogType.Success);
            else
                AskForCode(known);
        }, (_, _) => canvas.Answer(DialogType.Error));
    }

    private void OnRequestNewCode(string email)
    {
        funnel.sendGDPRClientAnalyticsEvent("show_my_data", "request_new_code");
        canvas.ShowNext(DialogType.ShowMyData);
    }

    private void OnConfirmation(string email, string code)
    {
        if (canvas.ConnectionErrorOccured())
            return;
        canvas.Dialogs.ShowLoading();
        api.VerifyEmailForShowPersonalData(
            reports.Fill(new VerifyEmailForShowPersonalDataRESTRequest { Email = email, EmailVerificationCode = code }),
            (_, _) => canvas.Answer(DialogType.Success), (_, _) => canvas.Answer(DialogType.Error));
        funnel.sendGDPRClientAnalyticsEvent("show_my_data", "submit_code");
    }

    private void AskForCode(string email) =>
        canvas.Answer(DialogType.Confirmation, new Options { [DialogOptions.CONFIRMATION_EMAIL] = email });

    private void OnDeleteDataRequest(bool confirmed)
    {
        // A no ends here before the connection is checked, so cancelling can't bring up a
        // connection error.
        if (!confirmed || canvas.ConnectionErrorOccured())
            return;
        funnel.sendGDPRClientAnalyticsEvent("delete_my_data", "confirm_first");
        canvas.ShowNext(DialogType.DeleteMyDataConfirmation);
    }

    private void OnDeleteDataConfirmedRequest(bool confirmed)
    {
        if (!confirmed || canvas.ConnectionErrorOccured())
            return;
        canvas.Dialogs.ShowLoading();
        // A GDPR status other than ACCEPT or DENY is sent as null, meaning no answer. The device
        // is cleaned up only after the server succeeds; on failure the stored choices stay as they
        // were.
        api.DeletePersonalDataRequest(reports.Fill(new DeletePersonalDataRequestRESTRequest
        {
            Locale = store.LastLocale,
            ToSStatus = store.TermsAccepted,
            GDPRStatus = store.GDPRStatus switch { ConsentStatus.ACCEPT => true, ConsentStatus.DENY => false, _ => null },
        }), (_, _) => DeleteFromDevice(), (_, _) => canvas.Answer(DialogType.Error));
    }

    /// <summary>The application may need several tries. The farewell comes when everything is gone.</summary>
    private void DeleteFromDevice()
    {
        // Resetting waits until the server has answered, because the request is filled from these
        // same values.
        store.TermsAccepted = false;
        store.GDPRStatus = ConsentStatus.NO_RESPONSE;
        funnel.sendGDPRClientAnalyticsEvent("delete_my_data", "confirm_second");
        canvas.Dialogs.HideLoading();
        // The callback receives SayFarewell and has to call it when finished; otherwise neither
        // the farewell nor the quitting follows.
        if (deleteDataFromDevice != null)
            deleteDataFromDevice(SayFarewell);
        else
            SayFarewell();
    }

    private void SayFarewell()
    {
        // The timer starts along with the dialog, so the application quits after the wait even if
        // the player never presses OK.
        SceneAttachment.AttachCoroutine(End());
        canvas.ShowNext(DialogType.DeletedData);

        static IEnumerator<Wait?> End()
        {
            yield return Wait.Seconds(ComplianceServiceConsts.WAIT_TIME_BEFORE_CLOSE);
            App.Quit();
        }
    }

    /// <summary>
    /// OK quits without waiting for the timer. On a connection error this returns early and leaves
    /// the quitting to the timer.
    /// </summary>
    private void OnDeletedDataResult()
    {
        if (canvas.ConnectionErrorOccured())
            return;
        funnel.sendGDPRClientAnalyticsEvent("delete_my_data", "ok");
        App.Quit();
    }
}
