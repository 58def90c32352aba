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
    public Button settingsButton = null!;

    /// <summary>In seconds, as it was when the panel appeared.</summary>
    private float energyDuration;

    [Flags]
    public enum Currency
    {
        GEM = 1,
        GOLD = 2,
        LEVEL = 4,
        ENERGY = 8,
        All = GEM | GOLD | LEVEL | ENERGY,
    }

    private bool IsShopEnabled => Properties?.shopEnabled ?? true;

    public void OnAnyCurrency(PlayerEntity entity, Dictionary<string, double> dict, Dictionary<string, double> limits) => UpdateCurrencyTexts();

    public void OnEnergy(PlayerEntity entity, float timer) => UpdateEnergyTimer();

    public void OnEnergyBooster(PlayerEntity entity, float remainingTime, float totalTime, int usageAmount) => UpdateEnergy();

    public void OnEnergyBoosterRemoved(PlayerEntity entity) => UpdateEnergy();

    protected override void OnInitialized()
    {
        coinButton.Clicked += () => OpenShop("coin");
        gemButton.Clicked += () => OpenShop("gem");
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
        gemButton.SceneObject.SetActive(IsEnabled(Currency.GEM));
        coinButton.SceneObject.SetActive(IsEnabled(Currency.GOLD));
        levelObject.SetActive(IsEnabled(Currency.LEVEL));
        energyObject.SetActive(IsEnabled(Currency.ENERGY));
        PlaceSettings();
        UpdateCurrencyTexts();
    }

    protected override void OnBeforeAppear()
    {
        Subscriptions.ListenAll(Player, this);
        energyDuration = GeneralVariablesConfig.Instance.energyRefillDuration;
        UpdateEnergyTimer();
        xpBar.Initialize(GetTotalXp(), GetLimit, int.MaxValue);
        XpBarOnOnLimitsChanged(xpBar.StartingLimitIndex);
        UpdateLevelUpState();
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
        var wallet = GameServices.Wallet;
        var gold = Unpromised(Constants.Currencies.GOLD);
        var limit = wallet.GetCurrencyLimit(Constants.Currencies.GOLD);
        coinText.Color = limit >= 0 && limit <= gold ? coinFullTextColor : coinNormalTextColor;
        coinText.Text = Plain(gold);
        gemText.Text = Plain(Unpromised(Constants.Currencies.GEM));
        UpdateEnergy();

        double Unpromised(string id) => wallet.GetCurrency(id) - (Properties?.potentialSpendings?.GetValueOrDefault(id) ?? 0);
    }

    private void UpdateEnergy()
    {
        var isUnlimited = Player.hasEnergyBooster;
        energyText.Text = isUnlimited ? "∞" : Plain(GameServices.Wallet.GetCurrency(Constants.Currencies.ENERGY));
        (isUnlimited ? unlimitedEnergy : limitedEnergy)?.Invoke();
        UpdateEnergyTimer();
    }

    private void UpdateEnergyTimer() => energyTimerText.Text =
        Player.hasEnergyBooster ? Clock(Player.energyBooster.remainingTime)
        : GameServices.Wallet.GetCurrency(Constants.Currencies.ENERGY) >= EnergySystem.GetLimit(Player) ? "FULL"
        : Clock(energyDuration - Player.energy.timer);

    private static string Plain(double amount) => amount.ToString(CultureInfo.InvariantCulture);

    private static string Clock(float seconds) => UIUtils.FormatTime(UIUtils.ToSpan(seconds));
}
