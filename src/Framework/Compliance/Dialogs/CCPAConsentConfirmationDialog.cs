/*
 * Second step of the CCPA change, reached from CCPAConsentDialog with the present status:
 * confirming reports the opposite status, and going back shows the first dialog again with the
 * status unchanged. Read runs before Retranslate at each showing, so texts and buttons follow the
 * same status.
 */
using DialogType = Quorvel.Framework.ComplianceDialogController.DialogType;

namespace Quorvel.Framework;

/// <summary>Says what follows from the change. Only here it becomes true.</summary>
public sealed class CCPAConsentConfirmationDialog() : ComplianceDialog(DialogType.CCPAConsentConfirmation)
{
    public Label ccpaConsentTitle = null!;
    public Label ccpaConsentBody = null!;
    public Button confirmButton = null!;
    public Button cancelButton = null!;

    private ConsentStatus ccpaConsentStatus;

    protected override void Connect()
    {
        GrowFromTop(ccpaConsentBody);
        // DENY turns into ACCEPT; ACCEPT and NO_RESPONSE both turn into DENY. The field is read at
        // the click, so binding once is enough for later showings.
        confirmButton.Clicked += () => dialogController.HideDialogWithCCPAResultWithImmediateSync(
            true, ccpaConsentStatus == ConsentStatus.DENY ? ConsentStatus.ACCEPT : ConsentStatus.DENY);
        // ShowDialog replaces this dialog without raising OnHide or moving the queue on.
        cancelButton.Clicked += () => dialogController.ShowDialog(
            DialogType.CCPAConsent, new Dictionary<DialogOptions, object?> { [DialogOptions.CCPA_CONSENT_STATUS] = ccpaConsentStatus });
    }

    protected override void Read(IReadOnlyDictionary<DialogOptions, object?>? options) =>
        ccpaConsentStatus = options.Get<ConsentStatus>(DialogOptions.CCPA_CONSENT_STATUS);

    protected override void Retranslate()
    {
        var isOut = ccpaConsentStatus == ConsentStatus.DENY;
        Write(ccpaConsentTitle, GetPhrase(isOut
            ? Phrase.CCPA_EnableLimitedDataSharingConfirmation_Title
            : Phrase.CCPA_DontSellMyPersonalInformationConfirmation_Title));
        Write(ccpaConsentBody, GetPhrase(isOut
            ? Phrase.CCPA_EnableLimitedDataSharingConfirmation_Body
            : Phrase.CCPA_DontSellMyPersonalInformationConfirmation_Body));
        Write(confirmButton, GetPhrase(Phrase.CCPA_Confirm));
        Write(cancelButton, GetPhrase(Phrase.CCPA_Back));
    }
}
