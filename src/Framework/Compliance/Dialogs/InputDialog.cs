namespace Quorvel.Framework;

/// <summary>A dialog with a line to write in. A complaint about what was written goes with the next key.</summary>
public abstract class InputDialog(ComplianceDialogController.DialogType type) : ComplianceDialog(type)
{
    public Label errorMessage = null!;

    private string currentText = "";

    protected abstract TextField Input { get; }

    protected bool IsErrorShown { set => errorMessage.SceneObject.SetActive(value); }

    protected void StartEmpty(bool withError)
    {
        Input.Text = currentText = "";
        IsErrorShown = withError;
    }

    protected override void OnFrame()
    {
        if (Input.Text == currentText)
            return;
        currentText = Input.Text;
        IsErrorShown = false;
    }
}
