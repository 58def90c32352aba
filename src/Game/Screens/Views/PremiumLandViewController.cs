namespace Quorvel.Pinegrove;

/// <summary>The sign on a land that can be bought.</summary>
public sealed class PremiumLandViewController : BaseViewController
{
    public Button unlockButton = null!;

    protected override void OnStart() => unlockButton.Clicked += OnClicked;

    protected override void OnDestroyed() => unlockButton.Clicked -= OnClicked;

    private void OnClicked() => UIManager.Instance!.ShowPopup(
        UIIDs.Popups.PREMIUM_LAND, new PremiumLandPopupProperties { iapConfigId = gameEntity?.premiumLand.iapConfigId });
}

public sealed class PremiumLandPopupProperties : PopupProperties
{
    /// <summary>The product that opens the land.</summary>
    public string? iapConfigId;
}
