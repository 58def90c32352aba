/*
 * Takes an e-mail address and passes it to the dialog controller, either to request the data or to
 * go on to entering a code. Submit insists on a valid address and otherwise shows the error, while
 * the enter-code button also goes on without one. Read empties the field and may show the error at
 * once, which is how other code sends the player back here.
 */
using System.Text.RegularExpressions;
using DialogType = Quorvel.Framework.ComplianceDialogController.DialogType;

namespace Quorvel.Framework;

/// <summary>Asks for the address to which the player's data may go.</summary>
public sealed partial class ShowMyDataDialog() : InputDialog(DialogType.ShowMyData)
{
    public Label showMyDataTitle = null!;
    public Label showMyDataBody = null!;
    public Label emailTitle = null!;
    public TextField emailInputField = null!;
    public Button enterCodeButton = null!;
    public Button submitButton = null!;
    public Button closeButton = null!;

    protected override TextField Input => emailInputField;

    private string? ValidEmail => IsEmail(emailInputField.Text) ? emailInputField.Text : null;

    /// <summary>
    /// The pattern accepts empty text, so that case is ruled out first.
    /// </summary>
    internal static bool IsEmail(string text) => text != "" && EmailPattern.IsMatch(text);

    protected override void Connect()
    {
        submitButton.Clicked += Submit;
        emailInputField.Submitted += _ => Submit();
        // Passes null for an invalid address; PersonalData then asks the server for the known one.
        enterCodeButton.Clicked += () => dialogController.HideDialogWithEnterCodeRequest(ValidEmail);
        closeButton.Clicked += () => dialogController.HideDialog(true);
    }

    protected override void Read(IReadOnlyDictionary<DialogOptions, object?>? options) =>
        StartEmpty(withError: options.Get<bool>(DialogOptions.SHOW_ENTER_EMAIL_ERROR));

    protected override void Retranslate()
    {
        Write(showMyDataTitle, GetPhrase(Phrase.ShowMyData_Title));
        Write(showMyDataBody, GetPhrase(Phrase.ShowMyData_Body));
        Write(emailTitle, GetPhrase(Phrase.ShowMyData_EmailTitle));
        Write(enterCodeButton, GetPhrase(Phrase.ShowMyData_EnterCode));
        Write(submitButton, GetPhrase(Phrase.ShowMyData_Submit));
        errorMessage.Text = GetPhrase(Phrase.ShowMyData_EmailMessage);
    }

    private void Submit()
    {
        if (ValidEmail is { } email)
            dialogController.HideDialogWithShowMyDataResult(email);
        else
            IsErrorShown = true;
    }

    [GeneratedRegex(@"^([\w-\.]+@([\w-]+\.)+[\w-]{2,4})?\z")]
    private static partial Regex EmailPattern { get; }
}
