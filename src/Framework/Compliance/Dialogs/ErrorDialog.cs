/*
 * Tells the player that something went wrong, in one of two wordings. Read takes the connection
 * flag from the options, and Retranslate chooses title, body and button text by it, so Read has to
 * come first.
 */
using DialogType = Quorvel.Framework.ComplianceDialogController.DialogType;

namespace Quorvel.Framework;

/// <summary>A request has failed, or there is no network for it.</summary>
public sealed class ErrorDialog() : ComplianceDialog(DialogType.Error)
{
    public Label errorTitle = null!;
    public Label errorBody = null!;
    public Button okButton = null!;

    private bool connectionError;

    protected override void Connect() => okButton.Clicked += () => dialogController.HideDialog(false);

    /// <summary>
    /// Without the option the flag is false, which gives the general error text.
    /// </summary>
    protected override void Read(IReadOnlyDictionary<DialogOptions, object?>? options) =>
        connectionError = options.Get<bool>(DialogOptions.CONNECTION_ERROR);

    protected override void Retranslate()
    {
        Write(errorTitle, GetPhrase(connectionError ? Phrase.Connection_Error_Title : Phrase.Error_Title));
        Write(errorBody, GetPhrase(connectionError ? Phrase.Connection_Error_Body : Phrase.Error_Body));
        Write(okButton, GetPhrase(connectionError ? Phrase.Connection_Error_Ok : Phrase.Error_Ok));
    }
}
