namespace Quorvel.Framework;

/// <summary>One of the dialogs that a <see cref="ComplianceDialogController"/> shows.</summary>
public interface IComplianceControllerAware
{
    void SetComplianceDialogController(ComplianceDialogController controller);

    ComplianceDialogController GetComplianceDialogController();

    /// <returns>False when the dialog refuses, and has another one shown instead.</returns>
    bool RequestShow(IReadOnlyDictionary<DialogOptions, object?>? options);

    bool RequestHide();

    ComplianceDialogController.DialogType GetDialogType();
}
