namespace Quorvel.Pinegrove;

public sealed partial class CurrencyPanel
{
    /// <summary>The row with the amounts; other panels begin below it.</summary>
    public const float Height = 140;

    public static void Build(SceneObject screen)
    {
        var row = Kit.Box(screen, "Row", new Vector2(1125, Height));
        row.Rect.PlaceAt(new Vector2(0.5f, 1), row.Rect.SizeDelta);
        var coins = Amount(row, "coin_1", 342, 234, Constants.Currencies.GOLD);
        var gems = Amount(row, "gem_2", 614, 210, Constants.Currencies.GEM);
        var energy = Amount(row, "energy_2", 862, 248, Constants.Currencies.ENERGY, plus: false);
        energy.Label.Rect.Stretch(left: 64, bottom: 6, right: 112);
        var timer = Kit.Text(energy.Button.SceneObject, TextLook.SmallNumber with { Color = Palette.PaleText }, name: "Timer");
        timer.Wrap = false;
        timer.Rect.Stretch(left: 136, bottom: 5, right: 16);
        var booster = Kit.Icon(energy.Button.SceneObject, "icon-energy-boost", 64);
        booster.Rect.CenterAt(new Vector2(0, 0), new Vector2(48, 6));

        var settings = Kit.RoundButton(screen, "icon-settings", 124);
        settings.Image.Rect.CenterAt(Vector2.One, new Vector2(-82, -Height - 62));

        Kit.SlideIn(screen, new Vector2(0, 300));
        screen.Add<CurrencyPanel>(panel =>
        {
            BuildLevel(panel, row);
            (panel.coinText, panel.coinButton, panel.coinPlusImage) = (coins.Label, coins.Button, coins.Plus!.SceneObject);
            (panel.gemText, panel.gemButton, panel.gemPlusImage) = (gems.Label, gems.Button, gems.Plus!.SceneObject);
            (panel.energyText, panel.energyTimerText, panel.energyObject) = (energy.Label, timer, energy.Button.SceneObject);
            panel.limitedEnergy = () => booster.SceneObject.SetActive(false);
            panel.unlimitedEnergy = () => booster.SceneObject.SetActive(true);
            panel.settingsButton = settings.Button;
        });
    }

    private static void BuildLevel(CurrencyPanel panel, SceneObject row)
    {
        var level = Kit.Box(row, "Level", new Vector2(300, 110));
        level.Rect.CenterAt(new Vector2(0, 0.5f), new Vector2(166, 0));
        level.Add<Image>(static area => area.Color = Color.Clear);
        var bar = Kit.Bar(level, 238, 62);
        bar.Slider.Rect.CenterAt(new Vector2(0.5f, 0.5f), new Vector2(22, 0));
        bar.Label.Wrap = false;
        bar.Label.Rect.Stretch(left: 66, bottom: 4, right: 14);
        var glow = Kit.Icon(level, "glow-soft", 210);
        var star = Kit.Icon(level, Kit.ObjectSprite("xp_2"), 124, "Star");
        glow.Rect.CenterAt(new Vector2(0, 0.5f), new Vector2(56, 2));
        star.Rect.CenterAt(new Vector2(0, 0.5f), new Vector2(56, 2));
        Kit.ReceiveIcons(star.SceneObject, "xp");
        var number = Kit.Text(star.SceneObject, TextLook.Outlined(44), name: "Number");
        number.Wrap = false;
        number.Rect.Stretch(left: 22, bottom: 4, right: 22, top: 12);
        var ready = Kit.Badge(star.SceneObject);
        ready.Object.Rect.AnchoredPosition = new Vector2(-8, -26);

        (panel.levelObject, panel.levelUpButton, panel.levelText, panel.xpText) = (level, Kit.Pressable(level), number, bar.Label);
        panel.xpBar = level.Add<AnimatedProgressBar>(progress => progress.slider = bar.Slider);
        panel.canLevelUp = () => ShowReady(true);
        panel.cannotLevelUp = () => ShowReady(false);

        void ShowReady(bool isReady)
        {
            glow.SceneObject.SetActive(isReady);
            ready.Object.SetActive(isReady);
        }
    }

    private static Pill Amount(SceneObject row, string picture, float left, float width, string currency, bool plus = true)
    {
        var pill = Kit.Pill(row, Kit.ObjectSprite(picture), width, plus);
        pill.Label.Wrap = false;
        pill.Button.Rect.CenterAt(new Vector2(0, 0.5f), new Vector2(left + width / 2, 0));
        Kit.ReceiveIcons(pill.Icon.SceneObject, currency);
        return pill;
    }
}
