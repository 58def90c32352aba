/*
 * Tells the player that the request succeeded. It reads no options, and its OK button hides it
 * with the same HideDialog(false) call that ErrorDialog uses, reporting no further result.
 */
using DialogType = Quorvel.Framework.ComplianceDialogController.DialogType;

namespace Quorvel.Framework;

/// <summary>The code was right.</summary>
public sealed class SuccessDialog() : ComplianceDialog(DialogType.Success)
{
    public Label successTitle = null!;
    public Label successBody = null!;
    public Button okButton = null!;

    protected override void Connect() => okButton.Clicked += () => dialogController.HideDialog(false);

    protected override void Retranslate()
    {
        Write(successTitle, GetPhrase(Phrase.Success_Title));
        Write(successBody, GetPhrase(Phrase.Success_Body));
        Write(okButton, GetPhrase(Phrase.Success_Ok));
    }
}
