namespace Quorvel.Pinegrove;

public sealed partial class CurrencyPanel
{
    /// <summary>The row with the amounts; other panels begin below it.</summary>
    public const float Height = 140;

    /// <summary>Where the counters of the left corner end, and those of the right one begin, each from its edge.</summary>
    internal const float LeftEnd = 590, RightEnd = 545;

    private const float SettingsInRow = 104;

    private IconButton settings;

    /// <summary>What the counters leave of their row between them, in a wide window.</summary>
    internal static float FreeWidth => Screen.Width / WideWindowScale.OfPanels - LeftEnd - RightEnd;

    /// <summary>The middle of that, from the middle of the row.</summary>
    internal const float FreeMiddle = (LeftEnd - RightEnd) / 2;

    public override void Build()
    {
        // Two groups in the corners: in a wide window the middle is left to the board.
        var row = Kit.Box(SceneObject, "Row");
        row.Rect.Stretch();
        row.Rect.AnchorMin = new Vector2(0, 1);
        row.Rect.OffsetMin = new Vector2(0, -Height);
        var coins = Amount(row, "coin_1", 459, 234, Constants.Currencies.GOLD);
        coinText = coins.Label;
        (coinButton, coinPlusImage) = LeadToShop(coins);
        var gems = Amount(row, "gem_2", -413, 196, Constants.Currencies.GEM);
        gemText = gems.Label;
        (gemButton, gemPlusImage) = LeadToShop(gems);
        var energy = Amount(row, "energy_2", -146, 262, Constants.Currencies.ENERGY);
        (energyText, energyObject) = (energy.Label, energy.Object);
        energyText.Rect.Stretch(left: 60, bottom: 6, right: 126);
        energyTimerText = Kit.Text(energyObject, TextLook.SmallNumber with { Color = Palette.PaleText }, name: "Timer");
        energyTimerText.Wrap = false;
        energyTimerText.Rect.Stretch(left: 136, bottom: 5, right: 18);
        var booster = Kit.Icon(energyObject, "icon-energy-boost", 64);
        booster.Rect.CenterAt(new Vector2(0, 0), new Vector2(48, 6));
        limitedEnergy = () => booster.SceneObject.SetActive(false);
        unlimitedEnergy = () => booster.SceneObject.SetActive(true);
        BuildLevel(row);

        settings = Kit.RoundButton(SceneObject, "icon-settings");
        settings.Image.Rect.CenterAt(Vector2.One);
        settingsButton = settings.Button;
        SceneObject.Add<Arrangement>(screen => screen.Arrange = PlaceSettings);

        SlideIn(new Vector2(0, 300));
    }

    /// <summary>Above a popup it stands in the row, as below that it might lie on the popup's cross.</summary>
    private void PlaceSettings()
    {
        if (Screen.IsWide && Properties?.priority == PanelPriority.Priority)
            settings.Place(SettingsInRow, new Vector2(SettingsInRow / 2 - FreeWidth - RightEnd, -Height / 2));
        else
            TopButtonsPanel.Place(settings, 0);
    }

    private void BuildLevel(SceneObject row)
    {
        var level = levelObject = Kit.Box(row, "Level", new Vector2(300, 110));
        level.Rect.CenterAt(new Vector2(0, 0.5f), new Vector2(166, 0));
        var bar = Kit.Bar(level, 238, 62);
        bar.Slider.SceneObject.Need<Image>().RaycastTarget = true;
        bar.Slider.Rect.CenterAt(new Vector2(0.5f, 0.5f), new Vector2(22, 0));
        bar.Label.Wrap = false;
        bar.Label.Rect.Stretch(left: 66, bottom: 4, right: 14);
        var invitation = Kit.Text(bar.Slider.SceneObject, TextLook.SmallNumber, "Level up!");
        invitation.Wrap = false;
        invitation.Rect.Stretch(left: 66, bottom: 4, right: 14);
        var glow = Kit.Icon(level, "glow-soft", 210);
        var star = Kit.Icon(level, Kit.ObjectSprite("xp_2"), 124, "Star");
        glow.Rect.CenterAt(new Vector2(0, 0.5f), new Vector2(56, 2));
        star.Rect.CenterAt(new Vector2(0, 0.5f), new Vector2(56, 2));
        Kit.TakeTouches(star);
        Kit.ReceiveIcons(star.SceneObject, "xp");
        levelText = Kit.Text(star.SceneObject, TextLook.Outlined(44), name: "Number");
        levelText.Wrap = false;
        levelText.Rect.Stretch(left: 22, bottom: 4, right: 22, top: 12);
        var ready = Kit.Badge(star.SceneObject);
        ready.Object.Rect.AnchoredPosition = new Vector2(-8, -26);

        (levelUpButton, xpText) = (Kit.Pressable(level), bar.Label);
        xpBar = level.Add<AnimatedProgressBar>(progress => progress.slider = bar.Slider);
        canLevelUp = () => ShowReady(true);
        cannotLevelUp = () => ShowReady(false);

        void ShowReady(bool isReady)
        {
            glow.SceneObject.SetActive(isReady);
            ready.Object.SetActive(isReady);
            // The bar cannot show more than the level asks for, so its numbers would seem to be one short.
            invitation.SceneObject.SetActive(isReady);
            xpText.SceneObject.SetActive(!isReady);
        }
    }

    /// <param name="place">Of its middle, from the left edge or, below zero, from the right one.</param>
    private static Pill Amount(SceneObject row, string picture, float place, float width, string currency)
    {
        var pill = Kit.Pill(row, Kit.ObjectSprite(picture), width);
        pill.Label.Wrap = false;
        pill.Object.Rect.CenterAt(new Vector2(place < 0 ? 1 : 0, 0.5f), new Vector2(place, 0));
        Kit.ReceiveIcons(pill.Icon.SceneObject, currency);
        pill.Object.Add<CounterNews>(news => news.targetId = currency);
        return pill;
    }

    /// <summary>The whole counter can be pressed; its plus tells so.</summary>
    private static (Button Button, SceneObject Plus) LeadToShop(Pill counter)
    {
        var plus = Kit.Icon(counter.Object, "icon-plus", 50);
        plus.Rect.CenterAt(new Vector2(1, 0.5f), new Vector2(-32, 3));
        Kit.TakeTouches(counter.Icon); // it stands out of the pill
        return (Kit.Pressable(counter.Object), plus.SceneObject);
    }
}
