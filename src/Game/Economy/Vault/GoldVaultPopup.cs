namespace Quorvel.Pinegrove;

/// <summary>Shows what the vault holds, and sells its opening.</summary>
public sealed partial class GoldVaultPopup : StorePopup<PopupProperties>
{
    public ListController checkpoints = null!;
    public SceneObject openVault = null!;
    public SceneObject closedVault = null!;
    public Label description = null!;
    public Slider progression = null!;
    public Label progressionText = null!;
    public AnimationPlayer anim = null!;
    public string openAnimationClipName = "Open";
    public string closedAnimationClipName = "Closed";

    private int Amount => Player.hasGoldVault ? Player.goldVault.amount : 0;

    protected override string ProductId => Constants.Shop.GOLD_VAULT;

    protected override bool CanBuy => Player.isGoldVaultUnlockable;

    protected override void SendFunnelEvent(string type) => AnalyticsUtils.SendStoreFunnelEvent("piggy_vault", type, null, "shop");

    /// <summary>Coins may have been on their way when the pig was tapped.</summary>
    public override void Renew()
    {
        base.Renew();
        if (progressionText.Text != $"{Amount}")
            Draw();
    }

    protected override void OnPropertiesSet()
    {
        Draw();
        SendFunnelEvent("storeOpen");
    }

    private void Draw()
    {
        var steps = GeneralVariablesConfig.Instance.goldVaultMaxAmountsParsed;
        var (isOpen, amount, most) = (Player.isGoldVaultUnlockable, Amount, steps[^1]);
        openVault.SetActive(isOpen);
        closedVault.SetActive(!isOpen);
        description.Text = isOpen
            ? $"YOU HAVE <size=40>{Constants.UI.SpriteTags.GetCurrencyRichText(Constants.Currencies.GOLD)}<b>{OpenGoldVaultSystem.GetPayout(amount)}</b></size> WAITING FOR YOU!"
            : $"Add at least {steps[0]} coins to the piggy vault\nto buy it at a great discount";
        description.FontSize = isOpen ? 32 : 34;
        progression.Value = (float)amount / most;
        progressionText.Text = $"{amount}";
        anim.StartsWith = isOpen ? openAnimationClipName : closedAnimationClipName;
        anim.Play(anim.StartsWith);
        checkpoints.CreateList<UIGoldVaultCheckpoint>(steps.Length, (i, checkpoint) =>
            checkpoint.Set(new Vector2(checkpoints.Rect.Size.x * steps[i] / most, 0), amount >= steps[i], steps[i]));
    }
}
