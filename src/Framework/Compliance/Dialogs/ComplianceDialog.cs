using DialogType = Quorvel.Framework.ComplianceDialogController.DialogType;
using Options = System.Collections.Generic.IReadOnlyDictionary<Quorvel.Framework.DialogOptions, object?>;

namespace Quorvel.Framework;

/// <summary>
/// Base of the privacy dialogs: their parts are made when a dialog is first shown, as most players see one of twelve, and
/// their texts at every showing, in the language of that moment.
/// </summary>
public abstract class ComplianceDialog(DialogType type) : Behaviour, IComplianceControllerAware
{
    private bool isBuilt;

    protected ComplianceDialogController dialogController = null!;

    /// <summary>Makes the parts and sets the dialog's fields. The application decides how it looks.</summary>
    public Action? LayOut { get; set; }

    public void SetComplianceDialogController(ComplianceDialogController controller) => dialogController = controller;

    public ComplianceDialogController GetComplianceDialogController() => dialogController;

    public DialogType GetDialogType() => type;

    public virtual bool RequestShow(Options? options)
    {
        if (!isBuilt)
        {
            isBuilt = true;
            LayOut?.Invoke();
            Connect();
        }
        Read(options);
        Retranslate();
        SceneObject.SetActive(true);
        return true;
    }

    public bool RequestHide()
    {
        SceneObject.SetActive(false);
        return true;
    }

    /// <summary>Binds the buttons, once.</summary>
    protected abstract void Connect();

    /// <summary>Takes over what the dialog was told.</summary>
    protected virtual void Read(Options? options) { }

    protected abstract void Retranslate();

    protected static string GetPhrase(string key, params ReadOnlySpan<object?> parameters) => Translator.Instance.GetPhrase(key, parameters);

    /// <summary>Fills a title or a body, in letters that have the language's script.</summary>
    protected static void Write(Label label, string text)
    {
        label.Font = Translator.Instance.NeedsCustomFont ? Translator.Instance.GetCustomFontAsset() : null;
        label.Text = text;
    }

    protected static void Write(Button button, string text) => button.SceneObject.GetInChildren<Label>(includeInactive: true)!.Text = text;

    /// <summary>Lets a body grow downwards with its text.</summary>
    protected static void GrowFromTop(Label body)
    {
        if (body.SceneObject.Get<FitContent>() != null)
            return;
        var rect = body.Rect;
        rect.AnchorMin = new Vector2(rect.AnchorMin.x, 1);
        rect.AnchorMax = new Vector2(rect.AnchorMax.x, 1);
        rect.Pivot = new Vector2(rect.Pivot.x, 1);
        body.SceneObject.Add<FitContent>();
    }
}
