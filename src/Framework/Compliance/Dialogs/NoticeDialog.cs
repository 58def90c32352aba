/*
 * Shows the terms with a body that suits the player and reports the acceptance to the dialog
 * controller. Read stores two flags from the options, and Retranslate builds the body from them,
 * so the flags must be read before the text is written.
 */
using DialogType = Quorvel.Framework.ComplianceDialogController.DialogType;

namespace Quorvel.Framework;

/// <summary>The terms, which everybody has to accept once, and again when they change.</summary>
public sealed class NoticeDialog() : ComplianceDialog(DialogType.Notice)
{
    public Label noticeTitle = null!;
    public Label noticeBody = null!;
    public Button acceptButton = null!;
    public Image? logo;

    private bool isExistingQuorvelUserAfterOrvanta;
    private bool isLegalAmendedSinceClientAccepts;

    /// <summary>
    /// The first match wins, so an existing player gets their own text even when the terms were
    /// amended too. With just the amendment flag, the update sentence comes before the new players'
    /// text.
    /// </summary>
    private string Body => (isExistingQuorvelUserAfterOrvanta, isLegalAmendedSinceClientAccepts) switch
    {
        (true, _) => GetPhrase(Phrase.Notice_BodyForExistingPlayers, App.Title, ComplianceServiceConsts.OWNER),
        (_, true) => $"{GetPhrase(Phrase.Notice_BodyForLegalUpdate)} {NewPlayersBody}",
        _ => NewPlayersBody,
    };

    private static string NewPlayersBody => GetPhrase(Phrase.Notice_BodyForNewPlayers, ComplianceServiceConsts.OWNER);

    protected override void Connect()
    {
        // The logo is optional; without one the assignment is skipped.
        logo?.Sprite = dialogController.QVLogo;
        acceptButton.Clicked += () => dialogController.HideDialogWithTermsOfServiceResult(true);
    }

    protected override void Read(IReadOnlyDictionary<DialogOptions, object?>? options)
    {
        isExistingQuorvelUserAfterOrvanta = options.Get<bool>(DialogOptions.EXISTING_PLAYER_FIRST_TIME_AFTER_ORVANTA);
        isLegalAmendedSinceClientAccepts = options.Get<bool>(DialogOptions.IS_LEGAL_AMENDED_SINCE_CLIENT_ACCEPTS);
    }

    protected override void Retranslate()
    {
        Write(noticeTitle, GetPhrase(Phrase.Notice_Title));
        Write(noticeBody, Body);
        Write(acceptButton, GetPhrase(Phrase.Notice_Accept));
    }
}
