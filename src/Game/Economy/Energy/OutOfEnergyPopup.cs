namespace Quorvel.Pinegrove;

public sealed class OutOfEnergyPopupProperties : PopupProperties
{
    public bool openLevelEntryPopupAfterPurchase = true;
}

/// <summary>Tells a player without energy when the next one comes, and sells a whole load at once.</summary>
public sealed class OutOfEnergyPopup : Popup<OutOfEnergyPopupProperties>, IEnergyListener
{
    private const string PurchaseType = "buy_out_of_energy";

    /// <summary>The sum counts up so fast, but never for long.</summary>
    private const float EnergyPerSecond = 10;
    private const float LongestCount = 1.5f;

    /// <summary>Seconds in which the whole sum stands.</summary>
    private const float TimeToRead = 0.5f;

    private float lastTimer;
    private double heldAtFirst;
    private bool isPurchasing;
    private float timeSincePurchase;

    public Label energyText = null!;
    public Label descriptionText = null!;
    public Label timeText = null!;
    public SceneObject timeArea = null!;

    /// <summary>How much the gems buy.</summary>
    public Label offerText = null!;
    public Button buyButton = null!;
    public Label buttonText = null!;

    private static WalletService Wallet => GameServices.Wallet;

    private static int Cost => GeneralVariablesConfig.Instance.energyRefillCost;

    public override void Build()
    {
        var frame = Frame("Energy", new Vector2(880, 900));
        Kit.Sound(frame.Content, "collapsed");
        Kit.Icon(frame.Content, "glow-soft", 400).Rect.AnchoredPosition = new Vector2(0, 215);
        Kit.Icon(frame.Content, Kit.ObjectSprite("energy_4"), 230).Rect.AnchoredPosition = new Vector2(0, 225);
        energyText = Kit.TextAt(frame.Content, TextLook.PopupTitle, new Vector2(0, 68), new Vector2(600, 80));
        descriptionText = Kit.TextAt(frame.Content, TextLook.SmallName, new Vector2(0, -30), new Vector2(700, 110));
        timeArea = Kit.Box(frame.Content, "Time");
        timeArea.Rect.AnchoredPosition = new Vector2(0, -138);
        timeText = Kit.Clock(timeArea, new Vector2(70, 0));
        Kit.TextAt(timeArea, TextLook.SmallName, new Vector2(-150, 0), new Vector2(160, 60)).Text = "+1 in";
        (buyButton, buttonText) = frame.PriceButton(width: 380);
        buyButton.Rect.AnchoredPosition -= new Vector2(80, 0);
        offerText = Kit.TextAt(frame.Content, TextLook.SmallNumber with { Size = 44 }, new Vector2(215, -270), new Vector2(180, 80));
    }

    public override void OnFocus() => ShowAmounts();

    /// <summary>Energy comes in other ways, too: from the shop, or while the player is away.</summary>
    public override void Renew()
    {
        if (!isPurchasing && (Player.hasEnergyBooster || Wallet.GetCurrency(Constants.Currencies.ENERGY) > heldAtFirst))
            Close();
    }

    /// <summary>Closes as soon as an energy has come back: the timer begins again then.</summary>
    public void OnEnergy(PlayerEntity entity, float timer)
    {
        if (isPurchasing)
            return;
        ShowTime(timer);
        if (timer < lastTimer)
            Close();
        lastTimer = timer;
    }

    /// <summary>After a purchase the sum counts up, and the window goes. It rests while another one stands over it.</summary>
    protected override void OnFrame()
    {
        if (!isPurchasing)
            return;
        timeSincePurchase += Time.DeltaTime;
        var sum = (float)Wallet.GetCurrency(Constants.Currencies.ENERGY);
        var length = MathF.Min(sum / EnergyPerSecond, LongestCount);
        ShowEnergy(sum * Easing.Quadratic.Out(MathF.Min(timeSincePurchase / length, 1)));
        if (timeSincePurchase >= length + TimeToRead)
            Close();
    }

    protected override void OnInitialized() => buyButton.Clicked += Buy;

    protected override void OnBeforeAppear()
    {
        SetPurchasing(false);
        heldAtFirst = Wallet.GetCurrency(Constants.Currencies.ENERGY);
        descriptionText.Text = "Out of charge!\nRecharge immediately?";
        ShowAmounts();
        lastTimer = Player.energy.timer;
        ShowTime(lastTimer);
        Subscriptions.ListenAll(Player, this);
        AnalyticsUtils.SendOutOfEnergyEvent(Constants.Analytics.VISIBLE_STEP);
    }

    protected override void OnCloseButtonClicked()
    {
        base.OnCloseButtonClicked();
        AnalyticsUtils.SendOutOfEnergyEvent("cancel");
    }

    private void Buy()
    {
        if (isPurchasing)
            return;
        AnalyticsUtils.SendUIEvent("buy", nameof(OutOfEnergyPopup));
        if (!Wallet.CanPayOrShop(Constants.Currencies.GEM, Cost))
            return;
        var amount = EnergySystem.GetLimit(Player);
        Wallet.AddCurrency(Constants.Currencies.ENERGY, amount);
        Wallet.Pay(Constants.Currencies.GEM, Cost, PurchaseType);
        AnalyticsUtils.SendEconEarnEvent(Constants.Currencies.ENERGY, PurchaseType, amount, null);
        AnalyticsUtils.SendOutOfEnergyEvent("purchase");
        SetPurchasing(true);
        descriptionText.Text = "Recharge Successful!";
        timeSincePurchase = 0;
    }

    private void SetPurchasing(bool isRunning)
    {
        isPurchasing = isRunning;
        buyButton.SceneObject.SetActive(!isRunning);
        closeButton!.SceneObject.SetActive(!isRunning);
        timeArea.SetActive(!isRunning);
        offerText.SceneObject.SetActive(!isRunning);
    }

    private void ShowAmounts()
    {
        if (!isPurchasing)
            ShowEnergy((float)Wallet.GetCurrency(Constants.Currencies.ENERGY));
        offerText.Text = $"+{Constants.UI.SpriteTags.FormatCurrency(Constants.Currencies.ENERGY, EnergySystem.GetLimit(Player))}";
        buttonText.Text = Constants.UI.SpriteTags.FormatCurrency(Constants.Currencies.GEM, Cost);
    }

    private void ShowEnergy(float amount) => energyText.Text = Constants.UI.SpriteTags.FormatCurrency(Constants.Currencies.ENERGY, (int)amount);

    private void ShowTime(float timer) => timeText.Text = UIUtils.FormatTime(GeneralVariablesConfig.Instance.energyRefillDuration - timer);
}
