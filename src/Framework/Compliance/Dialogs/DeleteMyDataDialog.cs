/*
 * Puts the first delete question and passes the answer to the dialog controller as a request
 * result. Yes and cancel send true and false through the same method, while the close button hides
 * the dialog without an answer.
 */
using DialogType = Quorvel.Framework.ComplianceDialogController.DialogType;

namespace Quorvel.Framework;

/// <summary>Asks whether the player really wants to lose everything.</summary>
public sealed class DeleteMyDataDialog() : ComplianceDialog(DialogType.DeleteMyData)
{
    public Label deleteMyDataTitle = null!;
    public Label deleteMyDataBody = null!;
    public Label deleteMyDataConfirmationBody = null!;
    public Button yesButton = null!;
    public Button cancelButton = null!;
    public Button closeButton = null!;

    protected override void Connect()
    {
        // A yes here is just a request: PersonalData follows a confirmed first request with
        // DeleteMyDataConfirmation, and starts no deletion yet.
        yesButton.Clicked += () => dialogController.HideDialogWithDeleteMyDataRequestResult(true);
        cancelButton.Clicked += () => dialogController.HideDialogWithDeleteMyDataRequestResult(false);
        closeButton.Clicked += () => dialogController.HideDialog(true);
    }

    protected override void Retranslate()
    {
        Write(deleteMyDataTitle, GetPhrase(Phrase.DeleteMyData_Title));
        Write(deleteMyDataBody, GetPhrase(Phrase.DeleteMyData_Body));
        Write(deleteMyDataConfirmationBody, GetPhrase(Phrase.DeleteMyData_ConfirmationBody));
        Write(yesButton, GetPhrase(Phrase.DeleteMyData_Yes));
        Write(cancelButton, GetPhrase(Phrase.DeleteMyData_Cancel));
    }
}
