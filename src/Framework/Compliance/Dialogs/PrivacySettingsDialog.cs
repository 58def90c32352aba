/*
 * Offers the legal pages, the consent choices and the requests about personal data. Read lays out
 * the rows for the options it gets and stores both consent statuses, which the change buttons
 * later pass to the consent dialogs. Retranslate depends on the stored CCPA status too, so Read
 * has to come first. The page buttons go through Open, which calls the controller's page handler
 * and then hides this dialog.
 */
using DialogType = Quorvel.Framework.ComplianceDialogController.DialogType;

namespace Quorvel.Framework;

/// <summary>The way to everything that a player may know and decide about their data.</summary>
public sealed class PrivacySettingsDialog() : ComplianceDialog(DialogType.PrivacySettings)
{
    private const float FullHeight = 760;
    private const float RowHeight = 100;

    private static readonly Vector2 UpperPlace = new(-69.5f, 328);
    private static readonly Vector2 LowerPlace = new(-69.5f, 220);

    public Button termsOfServiceButton = null!;

    /// <summary>Opens the privacy policy.</summary>
    public Button privacySettingsButton = null!;

    public Button changeCCPAConsentButton = null!;
    public Button changeGDPRConsentStatusButton = null!;
    public Button deleteMyDataButton = null!;
    public Button showMyDataButton = null!;
    public Button closeButton = null!;
    public Image? logo;

    private ConsentStatus ccpaConsentStatus;
    private ConsentStatus gdprConsentStatus;

    protected override void Connect()
    {
        logo?.Sprite = dialogController.QVLogo;
        termsOfServiceButton.Clicked += () => Open(dialogController.HandleTermsOfServiceOpenRequest);
        privacySettingsButton.Clicked += () => Open(dialogController.HandlePrivacyPolicyOpenRequest);
        // The status is read at the click, so the dialog gets what the latest Read stored.
        changeCCPAConsentButton.Clicked += () => dialogController.ShowDialog(
            DialogType.CCPAConsent, new Dictionary<DialogOptions, object?> { [DialogOptions.CCPA_CONSENT_STATUS] = ccpaConsentStatus });
        changeGDPRConsentStatusButton.Clicked += () => dialogController.ShowDialog(
            DialogType.GDPRConsent, new Dictionary<DialogOptions, object?> { [DialogOptions.GDPR_CONSENT_STATUS] = gdprConsentStatus });
        deleteMyDataButton.Clicked += () => dialogController.ShowDialog(DialogType.DeleteMyData);
        // Bound to the controller at this point, which must therefore be set before Connect runs.
        showMyDataButton.Clicked += dialogController.HideDialogWithShowMyDataRequest;
        closeButton.Clicked += () => dialogController.HideDialog(true);
    }

    /// <summary>The dialog is as high as the rows that it has, and the lower place is filled first.</summary>
    protected override void Read(IReadOnlyDictionary<DialogOptions, object?>? options)
    {
        var (skipCCPA, skipGDPR) = (options.Get<bool>(DialogOptions.SKIP_CCPA_CONSENT), options.Get<bool>(DialogOptions.SKIP_GDPR_CONSENT));
        changeCCPAConsentButton.SceneObject.SetActive(!skipCCPA);
        changeGDPRConsentStatusButton.SceneObject.SetActive(!skipGDPR);
        // With both rows, CCPA stands at 328 and GDPR at 220. When GDPR is skipped, CCPA moves
        // down to 220 so that no gap is left; GDPR alone is at 220 already.
        changeCCPAConsentButton.Rect.AnchoredPosition = skipGDPR && !skipCCPA ? LowerPlace : UpperPlace;
        changeGDPRConsentStatusButton.Rect.AnchoredPosition = LowerPlace;
        // The height is 760 with both rows, 660 with one and 560 with none. It starts from the
        // constant, not from the present height, so repeated calls don't shrink the dialog
        // further.
        Rect.SizeDelta = new Vector2(Rect.SizeDelta.x, FullHeight - (skipCCPA ? RowHeight : 0) - (skipGDPR ? RowHeight : 0));
        ccpaConsentStatus = options.Get<ConsentStatus>(DialogOptions.CCPA_CONSENT_STATUS);
        gdprConsentStatus = options.Get<ConsentStatus>(DialogOptions.GDPR_CONSENT_STATUS);
    }

    protected override void Retranslate()
    {
        Write(termsOfServiceButton, GetPhrase(Phrase.PrivacySettings_TermsOfService));
        Write(privacySettingsButton, GetPhrase(Phrase.PrivacySettings_PrivacySettings));
        // After DENY the button offers the way back; other statuses, NO_RESPONSE included, offer
        // the opt-out.
        Write(changeCCPAConsentButton, GetPhrase(ccpaConsentStatus == ConsentStatus.DENY
            ? Phrase.PrivacySettings_EnableLimitedDataSharing
            : Phrase.PrivacySettings_DontSellMyPersonalInformation));
        Write(changeGDPRConsentStatusButton, GetPhrase(Phrase.PrivacySettings_ChangeConsentStatus));
        Write(deleteMyDataButton, GetPhrase(Phrase.PrivacySettings_DeleteMyData));
        Write(showMyDataButton, GetPhrase(Phrase.PrivacySettings_ShowMyData));
    }

    /// <summary>
    /// The page handler learns which dialog it was called from, and runs before that dialog is
    /// hidden.
    /// </summary>
    private void Open(Action<DialogType> page)
    {
        page(DialogType.PrivacySettings);
        dialogController.HideDialog(false);
    }
}
