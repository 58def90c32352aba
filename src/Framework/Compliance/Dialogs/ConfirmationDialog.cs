/*
 * Takes the code for one e-mail address and hands the two together to the dialog controller.
 * RequestShow lets the dialog appear only when the options carry an address, and Read keeps that
 * address for later. Submit and the new-code button both send it back, so Read has to run before
 * either is used. The error label comes from InputDialog, which hides it once the text changes.
 */
using DialogType = Quorvel.Framework.ComplianceDialogController.DialogType;

namespace Quorvel.Framework;

/// <summary>Takes the code that went to the player's address.</summary>
public sealed class ConfirmationDialog() : InputDialog(DialogType.Confirmation)
{
    public Label confirmationTitle = null!;
    public Label confirmationBody = null!;
    public Label codeTitle = null!;
    public TextField codeInputField = null!;
    public Button requestNewCodeButton = null!;
    public Button submitButton = null!;
    public Button closeButton = null!;

    private string email = "";

    protected override TextField Input => codeInputField;

    public override bool RequestShow(IReadOnlyDictionary<DialogOptions, object?>? options)
    {
        // Get gives null for missing options, a missing entry or a value of another type. All of
        // these, like an empty address, lead to ShowMyData with its error showing.
        if (!string.IsNullOrEmpty(options.Get<string>(DialogOptions.CONFIRMATION_EMAIL)))
            return base.RequestShow(options);
        dialogController.ShowDialog(DialogType.ShowMyData, new Dictionary<DialogOptions, object?> { [DialogOptions.SHOW_ENTER_EMAIL_ERROR] = true });
        return false;
    }

    protected override void Connect()
    {
        submitButton.Clicked += Submit;
        codeInputField.Submitted += _ => Submit();
        requestNewCodeButton.Clicked += () => dialogController.HideDialogWithNewCodeRequest(email);
        closeButton.Clicked += () => dialogController.HideDialog(true);
    }

    protected override void Read(IReadOnlyDictionary<DialogOptions, object?>? options)
    {
        // The null-forgiving mark relies on RequestShow, which turns away a null or empty address.
        email = options.Get<string>(DialogOptions.CONFIRMATION_EMAIL)!;
        StartEmpty(withError: false);
    }

    protected override void Retranslate()
    {
        Write(confirmationTitle, GetPhrase(Phrase.Confirmation_Title));
        Write(confirmationBody, GetPhrase(Phrase.Confirmation_Body));
        Write(codeTitle, GetPhrase(Phrase.Confirmation_Code));
        Write(requestNewCodeButton, GetPhrase(Phrase.Confirmation_RequestNewCode));
        Write(submitButton, GetPhrase(Phrase.Confirmation_Submit));
        errorMessage.Text = GetPhrase(Phrase.Confirmation_CodeMessage);
    }

    private void Submit()
    {
        // An empty field raises the error; other text goes on exactly as typed.
        if (codeInputField.Text == "")
            IsErrorShown = true;
        else
            dialogController.HideDialogWithConfirmationResult(email, codeInputField.Text);
    }
}
