/*
 * First step of the CCPA change: shows the texts for the status given in the options and passes
 * that status on. The main button leads to CCPAConsentConfirmationDialog and changes nothing yet;
 * closing reports the status as unchanged.
 */
using DialogType = Quorvel.Framework.ComplianceDialogController.DialogType;

namespace Quorvel.Framework;

/// <summary>Explains what the sharing of data means, and offers to change it.</summary>
public sealed class CCPAConsentDialog() : ComplianceDialog(DialogType.CCPAConsent)
{
    public Label ccpaConsentTitle = null!;
    public Label ccpaConsentBody = null!;
    public Button okButton = null!;
    public Button closeButton = null!;

    private ConsentStatus ccpaConsentStatus;

    protected override void Connect()
    {
        GrowFromTop(ccpaConsentBody);
        okButton.Clicked += () => dialogController.ShowDialog(
            DialogType.CCPAConsentConfirmation, new Dictionary<DialogOptions, object?> { [DialogOptions.CCPA_CONSENT_STATUS] = ccpaConsentStatus });
        // The event is raised before the hiding, after which the controller goes on to the next
        // queued dialog.
        closeButton.Clicked += () => dialogController.HideDialogWithCCPAResultWithImmediateSync(false, ccpaConsentStatus);
    }

    protected override void Read(IReadOnlyDictionary<DialogOptions, object?>? options) =>
        ccpaConsentStatus = options.Get<ConsentStatus>(DialogOptions.CCPA_CONSENT_STATUS);

    protected override void Retranslate()
    {
        // NO_RESPONSE counts as sharing, like ACCEPT, so such a player is offered the opt-out.
        var isOut = ccpaConsentStatus == ConsentStatus.DENY;
        Write(ccpaConsentTitle, GetPhrase(isOut
            ? Phrase.CCPA_EnableLimitedDataSharing_Title
            : Phrase.CCPA_DontSellMyPersonalInformation_Title));
        // The link is exchanged after the phrase has been filled in, so the replacement works on
        // the finished text.
        Write(ccpaConsentBody, GetPhrase(isOut
                ? Phrase.CCPA_EnableLimitedDataSharing_Body
                : Phrase.CCPA_DontSellMyPersonalInformation_Body, ComplianceServiceConsts.OWNER)
            .Replace(TextClickHandler.PrivacyPolicyLink, TextClickHandler.QuorvelPrivacyPolicyLink));
        Write(okButton, GetPhrase(isOut ? Phrase.CCPA_TurnOnRelevantAds : Phrase.CCPA_TurnOffRelevantAds));
    }
}
