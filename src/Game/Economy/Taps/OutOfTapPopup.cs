namespace Quorvel.Pinegrove;

/// <summary>Names the object that has no charge left.</summary>
public sealed class OutOfTapPopupProperties : ThingPopupProperties;

/// <summary>Tells when an object has a charge again, and sells all that are missing.</summary>
public sealed class OutOfTapPopup : Popup<OutOfTapPopupProperties>, ITapCooldownListener, ITapCounterListener
{
    public Button restockButton = null!;
    public Label buttonText = null!;
    public Label timeText = null!;
    public Label descriptionText = null!;
    public ObjectPreview preview = null!;

    private static string Currency => GeneralVariablesConfig.Instance.tapCooldownSpeedUpCostCurrency!;

    private static int Cost => GeneralVariablesConfig.Instance.tapCooldownSpeedUpCost;

    private GameEntity Entity => Shown.entity;

    public override void Build()
    {
        var frame = Frame("All gone for now", new Vector2(880, 980));
        var slot = Kit.Slot(frame.Content, 250);
        slot.Rect.AnchoredPosition = new Vector2(0, 215);
        preview = Kit.Preview(slot.SceneObject, 200);
        descriptionText = Kit.TextAt(frame.Content, TextLook.Body with { Size = 36 }, new Vector2(0, 0), new Vector2(690, 170));
        (descriptionText.AutoSize, descriptionText.Recolored) = (false, Palette.Readable);
        Kit.TextAt(frame.Content, TextLook.SmallName, new Vector2(-170, -140), new Vector2(230, 60)).Text = "Next find in";
        timeText = Kit.Clock(frame.Content, new Vector2(110, -140));
        Kit.TextAt(frame.Content, TextLook.SmallName, new Vector2(0, -210), new Vector2(500, 56)).Text = "All of them now";
        (restockButton, buttonText) = frame.PriceButton();
    }

    public void OnTapCooldown(GameEntity entity, float timer) => timeText.Text = UIUtils.FormatTime(MathF.Max(timer, 0));

    /// <summary>Nothing is left to sell once a charge has come back.</summary>
    public void OnTapCounter(GameEntity entity, int counter, int currentTapCharge)
    {
        if (currentTapCharge > 0)
            Close();
    }

    protected override void OnInitialized() => restockButton.Clicked += Restock;

    protected override void OnBeforeAppear()
    {
        Subscriptions.ListenAll(Entity, this);
        var name = ConfigManager.GetConfigEntity(Entity)!.info.name;
        descriptionText.Text = $"Your <color=#91959D>{name}</color> is out of stock.\nDo you want me to refill it, so it can produce more?";
        buttonText.Text = Constants.UI.SpriteTags.FormatCurrency(Currency, Cost);
        preview.SetObjectId(Entity.id.value);
        timeText.Text = Entity.hasTapCooldown ? UIUtils.FormatTime(Entity.tapCooldown.timer) : "";
    }

    private void Restock()
    {
        if (GameServices.Wallet.CanPayOrShop(Currency, Cost))
        {
            Close();
            Entity.isSpeedUpTapCooldown = true;
        }
        AnalyticsUtils.SendUIEvent("restock", nameof(OutOfTapPopup));
    }
}
