using Options = System.Collections.Generic.IReadOnlyDictionary<Quorvel.Framework.DialogOptions, object?>;

namespace Quorvel.Framework;

/// <summary>
/// Shows the privacy dialogs, one at a time, and turns what the player does there into events. The dialogs know nobody
/// else, and whoever listens asks here for the next one.
/// </summary>
public sealed class ComplianceDialogController : Behaviour
{
    public enum DialogType
    {
        None = 0,
        Notice = 1,
        CCPAConsent = 2,
        CCPAConsentConfirmation = 3,
        GDPRConsent = 4,
        PrivacySettings = 5,
        ShowMyData = 6,
        Confirmation = 7,
        Success = 8,
        DeleteMyData = 9,
        DeleteMyDataConfirmation = 10,
        DeletedData = 11,
        Error = 12,
    }

    public SceneObject? loadingIndicator;
    public SceneObject? noticeDialog;
    public SceneObject? gdprConsentDialog;
    public SceneObject? ccpaConsentDialog;
    public SceneObject? ccpaConsentConfirmationDialog;
    public SceneObject? privacySettingsDialog;
    public SceneObject? showMyDataDialog;
    public SceneObject? confirmationDialog;
    public SceneObject? successDialog;
    public SceneObject? deleteMyDataDialog;
    public SceneObject? deleteMyDataConfirmationDialog;
    public SceneObject? deletedDataDialog;
    public SceneObject? errorDialog;

    /// <summary>Stands over the notice and the settings.</summary>
    public Sprite? QVLogo;

    private static readonly LogWriter logger = QVLogger.GetLogWriter<ComplianceDialogController>();

    private SceneObject? currentDialog;
    private Options? currentDialogOptions;
    private Action? currentDialogOnLoad;
    private DialogQueue? queue;

    /// <summary>The last queued dialog has been answered. Later dialogs raise it again.</summary>
    public event Action? OnQueueCompleted;

    public event Action<bool>? OnTermOfServiceResult;

    public event Action<bool>? OnConsentResult;

    /// <summary>Whether the player changed the status, and the status.</summary>
    public event Action<bool, ConsentStatus>? OnConsentResultWithImmediateSync;

    public event Action<bool, ConsentStatus>? OnCCPAResultWithImmediateSync;

    public event Action<string>? OnShowMyData;

    /// <summary>Address and code.</summary>
    public event Action<string, string>? OnConfirmation;

    /// <summary>The player has a code already; without a valid address it says none.</summary>
    public event Action<string?>? OnRequestCode;

    public event Action<string>? OnRequestNewCode;

    public event Action? OnShowMyDataRequest;

    public event Action<bool>? OnDeleteDataConfirmedRequest;

    public event Action<bool>? OnDeleteDataRequest;

    public event Action? OnDeletedDataResult;

    public event Action<DialogType>? OnShow;

    /// <summary>The flag tells that the player closed the dialog without an answer.</summary>
    public event Action<DialogType, bool>? OnHide;

    public event Action<DialogType>? OnTermsOfServiceOpenRequest;

    public event Action<DialogType>? OnPrivacyPolicyOpenRequest;

    public event Action<DialogType>? OnQuorvelPrivacyPolicyOpenRequest;

    public event Action<DialogType>? OnLegalAdsOpenRequest;

    public DialogType CurrentDialogType { get; private set; }

    public IComplianceService? ClientService { get; private set; }

    public void SetClientService(IComplianceService? clientService) =>
        ClientService = clientService ?? throw new ArgumentNullException(nameof(clientService));

    /// <summary>Shows a dialog in place of the present one, which nobody hears of. One that is shown already stays as it is.</summary>
    public void ShowDialog(DialogType dialogType, Options? options = null, Action? onLoad = null)
    {
        if (dialogType == CurrentDialogType)
            return;
        currentDialog?.SetActive(false);
        (currentDialog, CurrentDialogType) = (null, DialogType.None);
        if (ObjectOf(dialogType) is not { } place || place.Get<IComplianceControllerAware>() is not { } dialog)
            return;
        currentDialog = place;
        CurrentDialogType = dialogType;
        currentDialogOptions = options;
        currentDialogOnLoad = onLoad;
        if (!dialog.RequestShow(options))
            return;
        SceneObject.SetActive(true);
        logger.Info($"Showing {dialogType}");
        onLoad?.Invoke();
        OnShow?.Invoke(dialog.GetDialogType());
    }

    public void HideDialog(bool closeAction)
    {
        if (currentDialog?.Get<IComplianceControllerAware>() is not { } dialog || !dialog.RequestHide())
            return;
        OnHide?.Invoke(dialog.GetDialogType(), closeAction);
        if (loadingIndicator is not { ActiveSelf: true })
            SceneObject.SetActive(false);
        (currentDialog, CurrentDialogType) = (null, DialogType.None);
        Dequeue();
    }

    public void HideDialogWithTermsOfServiceResult(bool accepted) => HideAfter(() => OnTermOfServiceResult?.Invoke(accepted));

    public void HideDialogWithConsentResult(bool allowed) => HideAfter(() => OnConsentResult?.Invoke(allowed));

    public void HideDialogWithConsentResultWithImmediateSync(bool changed, ConsentStatus status) =>
        HideAfter(() => OnConsentResultWithImmediateSync?.Invoke(changed, status));

    public void HideDialogWithCCPAResultWithImmediateSync(bool changed, ConsentStatus status) =>
        HideAfter(() => OnCCPAResultWithImmediateSync?.Invoke(changed, status));

    public void HideDialogWithShowMyDataResult(string email) => HideAfter(() => OnShowMyData?.Invoke(email));

    public void HideDialogWithConfirmationResult(string email, string code) => HideAfter(() => OnConfirmation?.Invoke(email, code));

    public void HideDialogWithEnterCodeRequest(string? email) => HideAfter(() => OnRequestCode?.Invoke(email));

    public void HideDialogWithNewCodeRequest(string email) => HideAfter(() => OnRequestNewCode?.Invoke(email));

    public void HideDialogWithShowMyDataRequest() => HideAfter(() => OnShowMyDataRequest?.Invoke());

    /// <summary>The second and last question before the deletion.</summary>
    public void HideDialogWithDeleteMyDataResult(bool confirmed) => HideAfter(() => OnDeleteDataConfirmedRequest?.Invoke(confirmed));

    public void HideDialogWithDeleteMyDataRequestResult(bool confirmed) => HideAfter(() => OnDeleteDataRequest?.Invoke(confirmed));

    public void HideDialogWithDeletedDataResult() => HideAfter(() => OnDeletedDataResult?.Invoke());

    public void HandleTermsOfServiceOpenRequest(DialogType dialogType) => OnTermsOfServiceOpenRequest?.Invoke(dialogType);

    public void HandlePrivacyPolicyOpenRequest(DialogType dialogType) => OnPrivacyPolicyOpenRequest?.Invoke(dialogType);

    public void HandleQuorvelPrivacyPolicyOpenRequest(DialogType dialogType) => OnQuorvelPrivacyPolicyOpenRequest?.Invoke(dialogType);

    public void HandleLegalAdsOpenRequest(DialogType dialogType) => OnLegalAdsOpenRequest?.Invoke(dialogType);

    public void ShowLoading()
    {
        SceneObject.SetActive(true);
        loadingIndicator?.SetActive(true);
    }

    public void HideLoading()
    {
        loadingIndicator?.SetActive(false);
        if (CurrentDialogType == DialogType.None)
            SceneObject.SetActive(false);
    }

    public DialogQueue BuildQueue() => queue ??= new DialogQueue(this);

    /// <summary>Shows the next waiting dialog. Without a queue nothing happens.</summary>
    public DialogType Dequeue()
    {
        if (queue == null)
            return DialogType.None;
        var shown = queue.DequeueAndShow();
        if (shown == DialogType.None)
            OnQueueCompleted?.Invoke();
        return shown;
    }

    /// <summary>Shows the present dialog again, with the same options, as soon as the one that now comes is gone.</summary>
    public void PromoteCurrentIntoQueue() => BuildQueue().Promote(CurrentDialogType, currentDialogOptions, currentDialogOnLoad);

    /// <summary>The same after all that wait already.</summary>
    public void PutCurrentIntoQueue() => BuildQueue().Add(CurrentDialogType, currentDialogOptions, currentDialogOnLoad);

    protected override void OnAwake()
    {
        for (var type = DialogType.Notice; type <= DialogType.Error; type++)
        {
            if (ObjectOf(type) is { } place)
                place.Get<IComplianceControllerAware>()?.SetComplianceDialogController(this);
            else
                logger.Critical($"Dialog Object is not defined for: {type}");
        }
        // Seen only while there is something to see.
        SceneObject.SetActive(false);
    }

    /// <summary>First the event, then the hiding: whoever wants to show another dialog in answer does it a frame later.</summary>
    private void HideAfter(Action raise)
    {
        raise();
        HideDialog(false);
    }

    private SceneObject? ObjectOf(DialogType type) => type switch
    {
        DialogType.Notice => noticeDialog,
        DialogType.CCPAConsent => ccpaConsentDialog,
        DialogType.CCPAConsentConfirmation => ccpaConsentConfirmationDialog,
        DialogType.GDPRConsent => gdprConsentDialog,
        DialogType.PrivacySettings => privacySettingsDialog,
        DialogType.ShowMyData => showMyDataDialog,
        DialogType.Confirmation => confirmationDialog,
        DialogType.Success => successDialog,
        DialogType.DeleteMyData => deleteMyDataDialog,
        DialogType.DeleteMyDataConfirmation => deleteMyDataConfirmationDialog,
        DialogType.DeletedData => deletedDataDialog,
        DialogType.Error => errorDialog,
        _ => null,
    };
}
