namespace Quorvel.Pinegrove;

/// <summary>Leads to the gold vault, once the player has one.</summary>
public sealed class UIGoldVaultButton : Behaviour, IGoldVaultListener, IGoldVaultUnlockableListener, IGoldVaultUnlockableRemovedListener
{
    private readonly Subscriptions subscriptions = new();

    public Button button = null!;

    /// <summary>The vault can be opened.</summary>
    public Action? onUnlocked;
    public Action? onLocked;

    public void OnGoldVault(PlayerEntity entity, int amount) => UpdateState(entity);

    public void OnGoldVaultUnlockable(PlayerEntity entity) => UpdateState(entity);

    public void OnGoldVaultUnlockableRemoved(PlayerEntity entity) => UpdateState(entity);

    public void Show(PlayerEntity player)
    {
        subscriptions.Clear();
        subscriptions.ListenAll(player, this);
        UpdateState(player);
    }

    public void Hide() => subscriptions.Clear();

    protected override void OnAwake() => button.Clicked += OnClicked;

    private static void OnClicked() => UIManager.Instance!.ShowPopup(UIIDs.Popups.GOLD_VAULT);

    private void UpdateState(PlayerEntity player)
    {
        if (player.hasGoldVault && !SceneObject.ActiveInHierarchy)
            AnalyticsUtils.SendGoldVaultEvent(Constants.Analytics.VISIBLE_STEP);
        SceneObject.SetActive(player.hasGoldVault);
        if (player.hasGoldVault)
            (player.isGoldVaultUnlockable ? onUnlocked : onLocked)?.Invoke();
    }
}
