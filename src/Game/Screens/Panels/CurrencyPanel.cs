using System.Globalization;

namespace Quorvel.Pinegrove;

public sealed class CurrencyPanelProperties : PanelProperties
{
    /// <summary>The parts of the panel that are shown.</summary>
    public CurrencyPanel.Currency currencies = CurrencyPanel.Currency.All;

    /// <summary>Whether coins and gems lead to the shop.</summary>
    public bool shopEnabled = true;

    /// <summary>Amounts already promised to a purchase on the screen; they are not counted as held.</summary>
    public Dictionary<string, double>? potentialSpendings;
}

/// <summary>What the player owns: level and experience, coins, gems, energy. It also holds the button of the settings.</summary>
public sealed partial class CurrencyPanel : Panel<CurrencyPanelProperties>, IAnyCurrencyListener, IEnergyListener, IAnyXpListener,
    IEnergyBoosterListener, IEnergyBoosterRemovedListener
{
    /// <summary>Keeps a player who has not levelled up yet below the line of the next level.</summary>
    private const double BelowTheLine = 0.001;

    /// <summary>What has just come is said below its counter, and below the cards on the rail.</summary>
    private const float NewsBelow = 92, NewsSize = 42;

    /// <summary>So far above its place a floating text ends.</summary>
    private const float NewsRise = 155;

    /// <summary>And so far above it its letters begin.</summary>
    private const float NewsStart = 20;

    /// <summary>Experience needed in all to finish level 1, 2...</summary>
    private readonly List<int> cumulativeXp = [];
    private readonly ArrivingAmount gold = new(Constants.Currencies.GOLD);
    private readonly ArrivingAmount gems = new(Constants.Currencies.GEM);
    private readonly ArrivingAmount energy = new(Constants.Currencies.ENERGY);
    private readonly ArrivingAmount xp = new("xp");
    private readonly Dictionary<string, (FloatingTextManager.FloatingTextData Text, double Gained)> news = [];
    private double currentEnergy;
    private float energyDuration;

    public Button levelUpButton = null!;
    public Label levelText = null!;
    public Label xpText = null!;
    public AnimatedProgressBar xpBar = null!;
    public SceneObject levelObject = null!;
    public Action? canLevelUp;
    public Action? cannotLevelUp;
    public Label energyText = null!;
    public Label energyTimerText = null!;
    public SceneObject energyObject = null!;
    public Action? limitedEnergy;
    public Action? unlimitedEnergy;
    public Label coinText = null!;
    public Button coinButton = null!;
    public Color coinNormalTextColor = Color.White;
    public Color coinFullTextColor = Palette.Full;
    public SceneObject coinPlusImage = null!;
    public Label gemText = null!;
    public Button gemButton = null!;
    public SceneObject gemPlusImage = null!;
    public Button energyButton = null!;
    public SceneObject energyPlusImage = null!;
    public Button settingsButton = null!;

    /// <summary>How much of the window's height the counters take, and what is said below them.</summary>
    public static float HeightWithNews =>
        MathF.Max(Rail.Height, Height / 2 * WideWindowScale.OfPanels) + NewsBelow * WideWindowScale.OfPanels + NewsRise - NewsStart;

    [Flags]
    public enum Currency
    {
        GEM = 1,
        GOLD = 2,
        LEVEL = 4,
        ENERGY = 8,
        All = GEM | GOLD | LEVEL | ENERGY,
    }

    /// <summary>A level is earned, and all stars that pay for it have been seen to arrive.</summary>
    public bool IsStarFull => PlayerLevelSystem.CanLevelUp() && xp.HasArrived && !xpBar.IsAnimating;

    private static WalletService Wallet => GameServices.Wallet;

    private static PlayerEntity Player => Contexts.sharedInstance.player.playerDataEntity!;

    private bool IsShopEnabled => Properties?.shopEnabled ?? true;

    public void OnAnyCurrency(PlayerEntity entity, Dictionary<string, double> dict, Dictionary<string, double> limits) => UpdateCurrencyTexts();

    public void OnEnergy(PlayerEntity entity, float timer) => UpdateEnergyTimer();

    public void OnAnyXp(PlayerEntity entity, int point)
    {
        xpBar.SetValue(xp.Of(GetTotalXp()), isAnimated: true);
        UpdateLevelUpState();
    }

    public void OnEnergyBooster(PlayerEntity entity, float remainingTime, float totalTime, int usageAmount)
    {
        UpdateEnergy();
        UpdateEnergyTimer();
    }

    public void OnEnergyBoosterRemoved(PlayerEntity entity)
    {
        UpdateEnergy();
        UpdateEnergyTimer();
    }

    protected override void OnInitialized()
    {
        coinButton.Clicked += () => OpenShop("coin");
        gemButton.Clicked += () => OpenShop("gem");
        energyButton.Clicked += static () => UIManager.Instance!.ShowPopup(UIIDs.Popups.OUT_OF_ENERGY, new OutOfEnergyPopupProperties
        {
            openLevelEntryPopupAfterPurchase = false,
            isOut = !Wallet.CanAfford(Constants.Currencies.ENERGY, 1),
        });
        levelUpButton.Clicked += static () =>
        {
            AnalyticsUtils.SendUIEvent("level_up", nameof(CurrencyPanel));
            UIManager.Instance!.ShowPopup(UIIDs.Popups.LEVEL_UP);
        };
        settingsButton.Clicked += static () => UIManager.Instance!.ShowPopup(UIIDs.Popups.SETTINGS);
        xpBar.OnLimitsChanged += XpBarOnOnLimitsChanged;
        xpBar.OnValueChanged += XpBarOnOnValueChanged;
    }

    protected override void OnPropertiesSet()
    {
        coinPlusImage.SetActive(IsShopEnabled);
        gemPlusImage.SetActive(IsShopEnabled);
        // Over a popup one sees only what one has.
        settingsButton.SceneObject.SetActive(Properties?.priority != PanelPriority.Priority);
        gemButton.SceneObject.SetActive(IsEnabled(Currency.GEM));
        coinButton.SceneObject.SetActive(IsEnabled(Currency.GOLD));
        levelObject.SetActive(IsEnabled(Currency.LEVEL));
        energyObject.SetActive(IsEnabled(Currency.ENERGY));
        UpdateCurrencyTexts();
    }

    protected override void OnBeforeAppear()
    {
        Subscriptions.ListenAll(Player, this);
        foreach (var (amount, counter) in (ReadOnlySpan<(ArrivingAmount, Label)>)[(gold, coinText), (gems, gemText), (energy, energyText)])
        {
            CountUp(amount, () =>
            {
                Tell(amount.TargetId, amount.Arrive(Wallet.GetCurrency(amount.TargetId)), counter.Rect);
                UpdateCurrencyTexts();
            });
        }
        CountUp(xp, () =>
        {
            xp.Arrive(GetTotalXp());
            OnAnyXp(Player, Player.xp.point);
        });
        energyDuration = GeneralVariablesConfig.Instance.energyRefillDuration;
        UpdateEnergyTimer();
        xpBar.Initialize(xp.Of(GetTotalXp()), GetLimit, int.MaxValue);
        XpBarOnOnLimitsChanged(xpBar.StartingLimitIndex);
        UpdateLevelUpState();
    }

    private void CountUp(ArrivingAmount amount, Action arrive) => Subscriptions.Add(
        () => FloatingImageManager.Instance?.AddTargetListener(amount.TargetId, arrive),
        () => FloatingImageManager.Instance?.RemoveTargetListener(amount.TargetId, arrive));

    /// <summary>One coin may be worth five or fifty, so its counter says how many have come. What comes soon after is added up.</summary>
    private void Tell(string currency, double gained, RectTransform counter)
    {
        if (gained < 1)
            return;
        if (news.TryGetValue(currency, out var last) && FloatingTextManager.Instance.Remove(last.Text))
            gained += last.Gained;
        var scale = WideWindowScale.OfPanels;
        var place = counter.LocalToScreen(counter.Rect.Center);
        // Behind a popup nobody reads the cards, and below them might be its cross.
        var cards = UIManager.Instance!.IsBoardCovered ? 0 : Rail.Height;
        var text = new FloatingTextManager.FloatingTextData
        {
            text = $"+{Constants.UI.SpriteTags.GetCurrencyRichText(currency)}{Plain(Math.Floor(gained))}",
            screenPosition = place with { y = MathF.Min(place.y, Screen.Height - cards) - NewsBelow * scale - NewsRise },
            size = NewsSize * scale,
            duration = 1.4f,
        };
        news[currency] = (text, gained);
        FloatingTextManager.Instance.Create(text);
    }

    private bool IsEnabled(Currency flag) => Properties?.currencies.HasFlag(flag) ?? true;

    private void OpenShop(string button)
    {
        if (!IsShopEnabled)
            return;
        UIManager.Instance!.ShowPopup(UIIDs.Popups.SHOP);
        AnalyticsUtils.SendUIEvent(button, nameof(CurrencyPanel));
        AnalyticsUtils.SendStoreFunnelEvent("shop", "storeOpen", null, UIIDs.Panels.CURRENCY);
    }

    private void UpdateCurrencyTexts()
    {
        var coins = Unpromised(gold);
        var limit = Wallet.GetCurrencyLimit(Constants.Currencies.GOLD);
        coinText.Color = limit >= 0 && limit <= coins ? coinFullTextColor : coinNormalTextColor;
        coinText.Text = Plain(coins);
        gemText.Text = Plain(Unpromised(gems));
        UpdateEnergy();
        UpdateEnergyTimer();

        double Unpromised(ArrivingAmount amount) =>
            amount.Of(Wallet.GetCurrency(amount.TargetId)) - (Properties?.potentialSpendings?.GetValueOrDefault(amount.TargetId) ?? 0);
    }

    private void UpdateEnergy()
    {
        currentEnergy = energy.Of(Wallet.GetCurrency(Constants.Currencies.ENERGY));
        var isUnlimited = Player.hasEnergyBooster;
        energyText.Text = isUnlimited ? "∞" : Plain(currentEnergy);
        (isUnlimited ? unlimitedEnergy : limitedEnergy)?.Invoke();
    }

    private void UpdateEnergyTimer()
    {
        var isFull = Wallet.GetCurrency(Constants.Currencies.ENERGY) >= EnergySystem.GetLimit(Player);
        energyTimerText.Text = Player.hasEnergyBooster ? Clock(Player.energyBooster.remainingTime)
            : isFull ? "FULL"
            : Clock(energyDuration - Player.energy.timer);
        energyPlusImage.SetActive(!isFull && !Player.hasEnergyBooster);
    }

    private void UpdateLevelUpState() => (PlayerLevelSystem.CanLevelUp() && xp.HasArrived ? canLevelUp : cannotLevelUp)?.Invoke();

    /// <summary>Everything since level 1. What goes beyond the player's level waits for the level-up.</summary>
    private double GetTotalXp() => GetCumulativeXp(Player.playerLevel.value - 1) + GetCurrentXP();

    private static double GetCurrentXP() =>
        Math.Min(PlayerLevelSystem.GetRequiredXpToLevelUp(Player.playerLevel.value) - BelowTheLine, Player.xp.point);

    private double GetLimit(int index) => GetCumulativeXp(index + 1);

    private int GetCumulativeXp(int level)
    {
        while (cumulativeXp.Count < level)
            cumulativeXp.Add((cumulativeXp is [.., var last] ? last : 0) + PlayerLevelSystem.GetRequiredXpToLevelUp(cumulativeXp.Count + 1));
        return level > 0 ? cumulativeXp[level - 1] : 0;
    }

    /// <summary>The bar counts limits from 0, and levels begin before the first one.</summary>
    private void XpBarOnOnLimitsChanged(int index) => levelText.Text = (index + 2).ToString(CultureInfo.InvariantCulture);

    private void XpBarOnOnValueChanged(float value, float length) =>
        xpText.Text = string.Create(CultureInfo.InvariantCulture, $"{(int)value}/{(int)length}");

    private static string Plain(double amount) => amount.ToString(CultureInfo.InvariantCulture);

    private static string Clock(float seconds) => UIUtils.FormatTime(UIUtils.ToSpan(seconds));
}
