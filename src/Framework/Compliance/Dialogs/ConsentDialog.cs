/*
 * Shows the consent text with one of two footers and reports the player's answer to the dialog
 * controller. With the allow and deny footer, a button press is the answer. With the OK footer,
 * the switch only changes a pending status and the label, and Confirm compares that status with
 * the one Read stored before anything is reported.
 */
using DialogType = Quorvel.Framework.ComplianceDialogController.DialogType;

namespace Quorvel.Framework;

/// <summary>Asks about personalised ads: at the start with two answers, later, from the settings, with a switch.</summary>
public sealed class ConsentDialog() : ComplianceDialog(DialogType.GDPRConsent)
{
    public Label consentTitle = null!;
    public Label consentBody = null!;
    public SceneObject footerAllowDeny = null!;
    public Button acceptButton = null!;
    public Button denyButton = null!;
    public SceneObject footerOk = null!;
    public Button okButton = null!;

    /// <summary>Carries the <see cref="SwitchButton"/>.</summary>
    public Button consentChangeStatusButton = null!;

    public Label consentStatusTitle = null!;

    private ConsentStatus consentStatus;

    /// <summary>What the switch says, until the player confirms it.</summary>
    private ConsentStatus? wipConsentStatus;

    private SwitchButton Switch => consentChangeStatusButton.SceneObject.Need<SwitchButton>();

    protected override void Connect()
    {
        GrowFromTop(consentBody);
        acceptButton.Clicked += () => dialogController.HideDialogWithConsentResult(true);
        denyButton.Clicked += () => dialogController.HideDialogWithConsentResult(false);
        okButton.Clicked += Confirm;
        Switch.onToggle += isOn =>
        {
            wipConsentStatus = isOn ? ConsentStatus.ACCEPT : ConsentStatus.DENY;
            ShowStatus(wipConsentStatus.Value);
        };
    }

    protected override void Read(IReadOnlyDictionary<DialogOptions, object?>? options)
    {
        var allowDeny = options.Get<bool>(DialogOptions.SHOW_WITH_ALLOW_DENY);
        consentStatus = options.Get<ConsentStatus>(DialogOptions.GDPR_CONSENT_STATUS);
        ShowStatus(consentStatus);
        if (consentStatus == ConsentStatus.ACCEPT)
            Switch.IsChecked = true;
        // Has to come after the switch is set: turning it on raises onToggle, whose handler fills
        // the pending status as if the player had touched it.
        wipConsentStatus = null;
        footerAllowDeny.SetActive(allowDeny);
        footerOk.SetActive(!allowDeny);
    }

    /// <summary>
    /// A privacyPolicyLink tag passes through both replacements, first to quorvelPrivacyPolicyLink
    /// and then to legalAds, so their order matters.
    /// </summary>
    protected override void Retranslate()
    {
        Write(consentTitle, GetPhrase(Phrase.Consent_Title));
        // Whatever policy a translation links to, this text is about the partners.
        Write(consentBody, GetPhrase(Phrase.Consent_Body, ComplianceServiceConsts.OWNER)
            .Replace(TextClickHandler.PrivacyPolicyLink, TextClickHandler.QuorvelPrivacyPolicyLink)
            .Replace(TextClickHandler.QuorvelPrivacyPolicyLink, TextClickHandler.LegalAdsLink));
        Write(acceptButton, GetPhrase(Phrase.Consent_Accept));
        Write(denyButton, GetPhrase(Phrase.Consent_Deny));
        Write(okButton, GetPhrase(Phrase.Consent_Ok));
    }

    /// <summary>
    /// NO_RESPONSE reads as off, just like DENY.
    /// </summary>
    private void ShowStatus(ConsentStatus status) => consentStatusTitle.Text =
        GetPhrase(status == ConsentStatus.ACCEPT ? Phrase.Consent_On : Phrase.Consent_Off);

    private void Confirm()
    {
        // An untouched switch leaves the pending status null, so the stored one is sent with
        // changed false. From DENY, switching on gives ACCEPT and changed true; switching on and
        // off again gives DENY and changed false.
        var status = wipConsentStatus ?? consentStatus;
        var changed = status != consentStatus;
        if (changed)
            wipConsentStatus = null;
        dialogController.HideDialogWithConsentResultWithImmediateSync(changed, status);
    }
}
