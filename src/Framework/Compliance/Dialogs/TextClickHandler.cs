/*
 * Turns a click on a link in a text into the matching page request on the dialog controller. The
 * click handler finds the dialog that owns the text, gets the controller from it, and passes the
 * dialog's type along, so that the controller knows where the request came from.
 */
namespace Quorvel.Framework;

/// <summary>Opens the pages that a dialog's text links to.</summary>
public sealed class TextClickHandler : Behaviour, IPointerClick
{
    /// <summary>
    /// These constants hold the whole opening tag for replacing in texts, whereas the click handler
    /// compares just the id inside the quotes. Change both together.
    /// </summary>
    internal const string PrivacyPolicyLink = "<link=\"privacyPolicyLink\">";
    internal const string QuorvelPrivacyPolicyLink = "<link=\"quorvelPrivacyPolicyLink\">";
    internal const string LegalAdsLink = "<link=\"legalAds\">";

    /// <summary>How far up the dialog may stand, this object included.</summary>
    private const int Levels = 5;

    /// <summary>The dialog that the text belongs to; found by its name when nobody says it.</summary>
    public SceneObject? dialogRoot;

    public void OnPointerClick(PointerEvent pointer)
    {
        // A root once found is kept; a failed search is repeated at the next click.
        dialogRoot ??= FindRoot();
        if (dialogRoot?.Get<IComplianceControllerAware>() is not { } dialog)
        {
            Log.Error("TextClickHandler should be used with IComplianceControllerAware.");
            return;
        }
        if (SceneObject.Get<Label>() is not { } label)
        {
            Log.Error($"{SceneObject.Path}: a TextClickHandler needs a text on the same object");
            return;
        }
        var controller = dialog.GetComplianceDialogController();
        Action<ComplianceDialogController.DialogType>? open = label.LinkAt(pointer.Position) switch
        {
            "tosLink" => controller.HandleTermsOfServiceOpenRequest,
            "privacyPolicyLink" => controller.HandlePrivacyPolicyOpenRequest,
            "quorvelPrivacyPolicyLink" => controller.HandleQuorvelPrivacyPolicyOpenRequest,
            "legalAds" => controller.HandleLegalAdsOpenRequest,
            _ => null,
        };
        // A click beside the links, or on an unknown id, does nothing.
        open?.Invoke(dialog.GetDialogType());
    }

    private SceneObject? FindRoot()
    {
        var place = SceneObject;
        // The object itself counts as the first level, so the search reaches four parents at most.
        for (var i = 0; i < Levels && place != null; i++, place = place.Parent)
        {
            if (place.Name.EndsWith("Dialog", StringComparison.Ordinal))
                return place;
        }
        return null;
    }
}
