/*
 * Puts the second delete question and passes the answer to the dialog controller, deleting nothing
 * itself. Yes and cancel go through the same method with true or false, while the close button
 * just hides the dialog and gives no answer about deletion.
 */
using DialogType = Quorvel.Framework.ComplianceDialogController.DialogType;

namespace Quorvel.Framework;

/// <summary>Asks a second time. After this yes there is no way back.</summary>
public sealed class DeleteMyDataConfirmationDialog() : ComplianceDialog(DialogType.DeleteMyDataConfirmation)
{
    public Label deleteMyDataConfirmationTitle = null!;
    public Label deleteMyDataConfirmationBody = null!;
    public Label deleteMyDataConfirmationConfirmationBody = null!;
    public Button yesButton = null!;
    public Button cancelButton = null!;
    public Button closeButton = null!;

    protected override void Connect()
    {
        // This method differs from the one DeleteMyDataDialog calls. Swapping them would confuse
        // the first yes with the final one, and only the final one may start the deletion.
        yesButton.Clicked += () => dialogController.HideDialogWithDeleteMyDataResult(true);
        cancelButton.Clicked += () => dialogController.HideDialogWithDeleteMyDataResult(false);
        closeButton.Clicked += () => dialogController.HideDialog(true);
    }

    protected override void Retranslate()
    {
        Write(deleteMyDataConfirmationTitle, GetPhrase(Phrase.DeleteMyDataConfirmation_Title));
        Write(deleteMyDataConfirmationBody, GetPhrase(Phrase.DeleteMyDataConfirmation_Body));
        Write(deleteMyDataConfirmationConfirmationBody, GetPhrase(Phrase.DeleteMyDataConfirmation_ConfirmationBody));
        Write(yesButton, GetPhrase(Phrase.DeleteMyDataConfirmation_Yes));
        Write(cancelButton, GetPhrase(Phrase.DeleteMyDataConfirmation_Cancel));
    }
}
