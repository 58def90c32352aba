/*
 * Tells the player that the data is deleted, and reports the OK button to the dialog controller.
 */
using DialogType = Quorvel.Framework.ComplianceDialogController.DialogType;

namespace Quorvel.Framework;

/// <summary>Everything is gone, and so is the game after this.</summary>
public sealed class DeletedDataDialog() : ComplianceDialog(DialogType.DeletedData)
{
    public Label deletedDataTitle = null!;
    public Label deletedDataBody = null!;
    public Button okButton = null!;

    /// <summary>
    /// The method is bound to the controller right here, not at the click, so the controller must
    /// be set before Connect runs.
    /// </summary>
    protected override void Connect() => okButton.Clicked += dialogController.HideDialogWithDeletedDataResult;

    protected override void Retranslate()
    {
        Write(deletedDataTitle, GetPhrase(Phrase.DeletedData_Title));
        Write(deletedDataBody, GetPhrase(Phrase.DeletedData_Body));
        Write(okButton, GetPhrase(Phrase.DeletedData_Ok));
    }
}
