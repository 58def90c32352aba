namespace Quorvel.Pinegrove;

public sealed class OutOfEnergyPopupProperties : PopupProperties
{
    public bool openLevelEntryPopupAfterPurchase = true;

    /// <summary>False when there is some left, and somebody looks how much or wants more than that.</summary>
    public bool isOut = true;
}

/// <summary>Tells when the next energy comes, and sells a whole load at once.</summary>
public sealed class OutOfEnergyPopup : Popup<OutOfEnergyPopupProperties>, IEnergyListener
{
    private const string PurchaseType = "buy_out_of_energy";
    private const string Offer = "Energy comes back by itself.\nOr recharge immediately?";

    /// <summary>The sum counts up so fast, but never for long.</summary>
    private const float EnergyPerSecond = 10;
    private const float LongestCount = 1.5f;

    /// <summary>Taps that follow so soon on the one that has bought still belong to it.</summary>
    private const float StreakTime = 0.4f;

    /// <summary>Seconds in which the whole sum stands.</summary>
    private const float TimeToRead = 0.5f;

    /// <summary>After the purchase the sum fills the window.</summary>
    private static readonly Vector2 Middle = new(0, -140);
    private const float MiddleSize = 1.35f;

    /// <summary>Seconds after which a hand beside the window is not on its way to it.</summary>
    private const float Stillness = 1;

    private RectTransform panel = null!;
    private RestingHand hand = new();
    private SceneObject sum = null!;
    private Confetti confetti = null!;
    private float lastTimer;
    private bool hasEnergyCome;
    private bool isPurchasing;

    public Label energyText = null!;
    public Label descriptionText = null!;
    public Label timeText = null!;
    public SceneObject timeArea = null!;

    /// <summary>How much the gems buy.</summary>
    public Label offerText = null!;
    public Button buyButton = null!;
    public Label buttonText = null!;

    private static PlayerEntity Player => Contexts.sharedInstance.player.playerDataEntity!;

    private static WalletService Wallet => GameServices.Wallet;

    private bool IsOut => Properties is not { isOut: false };

    private static int Cost => GeneralVariablesConfig.Instance.energyRefillCost;

    public override void Build()
    {
        var frame = Frame("Energy", new Vector2(880, 900));
        panel = frame.Panel.Rect;
        hideOnLostFocus = false; // it closes by itself after the purchase, whatever opens over it
        sum = Kit.Box(frame.Content, "Sum");
        Kit.Icon(sum, "glow-soft", 400).Rect.AnchoredPosition = new Vector2(0, 215);
        var load = Kit.Icon(sum, Kit.ObjectSprite("energy_4"), 230);
        load.Rect.AnchoredPosition = new Vector2(0, 225);
        confetti = Confetti.Build(load.SceneObject);
        energyText = Kit.TextAt(sum, TextLook.PopupTitle, new Vector2(0, 68), new Vector2(600, 80));
        descriptionText = Kit.TextAt(sum, TextLook.SmallName, new Vector2(0, -30), new Vector2(700, 110));
        timeArea = Kit.Box(frame.Content, "Time");
        timeArea.Rect.AnchoredPosition = new Vector2(0, -138);
        timeText = Kit.Clock(timeArea, new Vector2(70, 0));
        Kit.TextAt(timeArea, TextLook.SmallName, new Vector2(-150, 0), new Vector2(160, 60)).Text = "+1 in";
        offerText = Kit.TextAt(frame.Content, TextLook.SmallNumber with { Size = 44 }, new Vector2(-215, -280), new Vector2(180, 80));
        (buyButton, buttonText) = Kit.Button(frame.Content, ButtonColor.Blue, "", new Vector2(380, 140));
        buyButton.Rect.AnchoredPosition = new Vector2(80, -280);
        buyButton.SceneObject.Add<Settling>(static settling => settling.rest = 0.6f); // the finger may still be tapping for more
    }

    public override void OnFocus() => ShowAmounts();

    /// <summary>The timer begins again when an energy has come back.</summary>
    public void OnEnergy(PlayerEntity entity, float timer)
    {
        if (isPurchasing)
            return;
        ShowTime(timer);
        if (timer < lastTimer)
        {
            hasEnergyCome = true;
            descriptionText.Text = Offer;
        }
        ShowAmounts();
        lastTimer = timer;
    }

    /// <summary>
    /// Whoever had none can go on when an energy has come back. A hand at the window may be about to press something in it, and would
    /// hit the board. When there is enough, no more comes.
    /// </summary>
    protected override void OnFrame()
    {
        hand.Watch(counts: UIManager.Instance!.popupLayer.Top == this && !panel.Rect.Contains(panel.ScreenToLocal(Input.Pointer)));
        if (IsOut && hasEnergyCome && !isPurchasing && hand.Seconds >= Stillness)
            Close();
        if (Wallet.GetCurrency(Constants.Currencies.ENERGY) >= EnergySystem.GetLimit(Player))
            timeArea.SetActive(false);
    }

    protected override void OnInitialized() => buyButton.Clicked += Buy;

    protected override void OnBeforeAppear()
    {
        SetPurchasing(false);
        (hand, hasEnergyCome) = (new(), false);
        descriptionText.Text = IsOut ? "Out of charge!\nRecharge immediately?" : Offer;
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
        Wallet.Pay(Constants.Currencies.GEM, Cost, PurchaseType);
        Wallet.AddCurrency(Constants.Currencies.ENERGY, amount);
        AnalyticsUtils.SendEconEarnEvent(Constants.Currencies.ENERGY, PurchaseType, amount, null);
        AnalyticsUtils.SendOutOfEnergyEvent("purchase");
        StartRoutine(Celebrate());
    }

    private IEnumerator<Wait?> Celebrate()
    {
        SetPurchasing(true);
        descriptionText.Text = "Recharge Successful!";
        AppServices.Audio.PlayEffect(Constants.Audio.Clip.DAILY_QUEST_COMPLETED);
        confetti.Throw();
        Tween.MoveAnchored(sum, Middle, 0.3f).Ease(Easing.Functions.BackEaseOut);
        Tween.Scale(sum, MiddleSize, 0.3f).Ease(Easing.Functions.BackEaseOut);
        var target = (float)Wallet.GetCurrency(Constants.Currencies.ENERGY);
        var length = MathF.Min(target / EnergyPerSecond, LongestCount);
        var purchase = TapSpot.At(Input.Pointer, StreakTime);
        for (var elapsed = 0f; elapsed < length + TimeToRead && !IsTapped(purchase); elapsed += Time.DeltaTime)
        {
            ShowEnergy(target * Easing.Quadratic.Out(MathF.Min(elapsed / length, 1)));
            yield return null;
        }
        Close();
    }

    private static bool IsTapped(TapSpot purchase) =>
        Input.Fingers.Any(finger => finger.Phase == FingerPhase.Down && !purchase.Covers(finger.Position));

    /// <summary>Whoever has bought can go on at once: what lies beside the window is in the light and takes taps.</summary>
    private void SetPurchasing(bool isRunning)
    {
        isPurchasing = isRunning;
        darkenBackground = !isRunning;
        UIManager.Instance!.popupLayer.UpdateDarkBackground();
        if (!isRunning)
        {
            Tween.CancelAll(sum);
            (sum.Rect.AnchoredPosition, sum.Transform.LocalScale) = (Vector2.Zero, Vector3.One);
        }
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
