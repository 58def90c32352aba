namespace Quorvel.Pinegrove;

/// <summary>Leads to the gold vault, once the player has one.</summary>
public sealed class UIGoldVaultButton : Behaviour, IGoldVaultListener, IGoldVaultUnlockableListener, IGoldVaultUnlockableRemovedListener
{
    private readonly Subscriptions subscriptions = new();

    public Button button = null!;

    /// <summary>The vault can be opened.</summary>
    public Action? onUnlocked;
    public Action? onLocked;

    private static PlayerEntity Player => Contexts.sharedInstance.player.playerDataEntity!;

    public void OnGoldVault(PlayerEntity entity, int amount) => UpdateState();

    public void OnGoldVaultUnlockable(PlayerEntity entity) => UpdateState();

    public void OnGoldVaultUnlockableRemoved(PlayerEntity entity) => UpdateState();

    public void Show()
    {
        subscriptions.Clear();
        subscriptions.ListenAll(Player, this);
        UpdateState();
    }

    public void Hide() => subscriptions.Clear();

    protected override void OnAwake() => button.Clicked += OnClicked;

    private static void OnClicked() => UIManager.Instance!.ShowPopup(UIIDs.Popups.GOLD_VAULT);

    private void UpdateState()
    {
        if (Player.hasGoldVault && !SceneObject.ActiveInHierarchy)
            AnalyticsUtils.SendGoldVaultEvent(Constants.Analytics.VISIBLE_STEP);
        SceneObject.SetActive(Player.hasGoldVault);
        if (Player.hasGoldVault)
            (Player.isGoldVaultUnlockable ? onUnlocked : onLocked)?.Invoke();
    }
}
