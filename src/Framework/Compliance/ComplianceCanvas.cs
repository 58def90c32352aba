using DialogType = Quorvel.Framework.ComplianceDialogController.DialogType;
using Options = System.Collections.Generic.IReadOnlyDictionary<Quorvel.Framework.DialogOptions, object?>;

namespace Quorvel.Framework;

/// <summary>Where the privacy dialogs are shown, with what all of them share: links, and errors when the network is away.</summary>
/// <param name="listen">Told of the dialogs when they are made.</param>
internal sealed class ComplianceCanvas(Action<ComplianceDialogController> listen, ComplianceFunnel funnel, LogWriter logger)
{
    private const string Name = "ComplianceCanvas";

    private ComplianceDialogController? controller;

    public static bool isInternetReachable => Backend.Current.Network != NetworkState.None;

    /// <summary>There as soon as <see cref="IsThere"/> has been asked.</summary>
    public ComplianceDialogController Dialogs => controller!;

    /// <summary>
    /// The application builds the canvas as a template. That takes a while, so a start that asks nothing goes without it.
    /// </summary>
    public bool IsThere()
    {
        if (controller.Exists())
            return true;
        const string special = $"GDPRAssets/{Name}_Spec";
        var path = Templates.Has(special) ? special : Name;
        if (!Templates.Has(path))
        {
            logger.Debug($"No Resources found as {Name}");
            return false;
        }
        controller = Templates.Load(path)!.Instantiate().Need<ComplianceDialogController>();
        controller.OnPrivacyPolicyOpenRequest += _ => OpenPage("/privacy/policy");
        controller.OnTermsOfServiceOpenRequest += _ => OpenPage("/legal/terms-of-service", () => funnel.sendGDPRClientAnalyticsEvent("tos_notice", "terms_of_services"));
        controller.OnQuorvelPrivacyPolicyOpenRequest += _ => OpenPage("/privacy/policy");
        controller.OnLegalAdsOpenRequest += _ => OpenPage("/legal/ads");
        funnel.Listen(controller);
        listen(controller);
        return true;
    }

    /// <summary>Shows what came of something that the player had to wait for.</summary>
    public void Answer(DialogType dialog, Options? options = null)
    {
        Dialogs.ShowDialog(dialog, options);
        Dialogs.HideLoading();
    }

    /// <summary>Shows a dialog in answer to what another has raised: that one is hidden after its event.</summary>
    public void ShowNext(DialogType dialog, Options? options = null) => SceneAttachment.NextFrame(() => Dialogs.ShowDialog(dialog, options));

    /// <summary>Tells the player when there is no network.</summary>
    public bool ConnectionErrorOccured()
    {
        if (isInternetReachable)
            return false;
        Interrupt(ShowConnectionError);
        return true;
    }

    public void ShowConnectionError() =>
        Dialogs.ShowDialog(DialogType.Error, new Dictionary<DialogOptions, object?> { [DialogOptions.CONNECTION_ERROR] = true });

    private void OpenPage(string path, Action? before = null)
    {
        if (ConnectionErrorOccured())
            return;
        before?.Invoke();
        var asking = Dialogs.CurrentDialogType;
        Backend.Current.OpenPage(path, onFailed: () =>
        {
            // Whoever has answered meanwhile is playing.
            if (!IsQuestion(asking) || Dialogs.CurrentDialogType == asking)
                Interrupt(() => Dialogs.ShowDialog(DialogType.Error));
        });
    }

    /// <summary>A question that is open comes back after the error.</summary>
    private void Interrupt(Action showError) => SceneAttachment.NextFrame(() =>
    {
        if (IsQuestion(Dialogs.CurrentDialogType))
            Dialogs.PromoteCurrentIntoQueue();
        showError();
    });

    private static bool IsQuestion(DialogType dialog) => dialog is DialogType.Notice or DialogType.CCPAConsent or DialogType.GDPRConsent;
}
