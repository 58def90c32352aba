namespace Quorvel.Pinegrove;

/// <summary>The sign on a land that can be bought. A land that nothing opens has none.</summary>
public sealed class PremiumLandViewController : BaseViewController, IDrag
{
    public Button unlockButton = null!;
    public SceneObject sign = null!;
    public Label nameText = null!;

    public override void Show(GameEntity entity)
    {
        base.Show(entity);
        var product = entity.premiumLand.iapConfigId;
        sign.SetActive(product != null);
        if (product != null)
            nameText.Text = ConfigManager.GetConfigEntity(product)!.info.name;
    }

    /// <summary>Who pulls the ground by the sign does not press it.</summary>
    public void OnDrag(PointerEvent pointer) { }

    protected override void OnStart() => unlockButton.Clicked += OnClicked;

    protected override void OnDestroyed() => unlockButton.Clicked -= OnClicked;

    private void OnClicked() => UIManager.Instance!.ShowPopup(
        UIIDs.Popups.PREMIUM_LAND, new PremiumLandPopupProperties { iapConfigId = gameEntity!.premiumLand.iapConfigId! });
}
