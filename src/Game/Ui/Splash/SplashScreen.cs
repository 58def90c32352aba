namespace Quorvel.Pinegrove;

/// Covers the game while it loads: the title, and a bar that counts the steps.
public sealed class SplashScreen : Behaviour
{
    private Slider bar = null!;
    private Label text = null!;
    private int steps;
    private float current;

    public static SplashScreen Build(SceneObject parent)
    {
        var screen = SceneObject.InCanvas("SplashScreen", parent);
        screen.Rect.Stretch();
        screen.Add<Image>(image => image.Color = Palette.Parchment);
        var progress = Kit.Bar(screen, 700);
        progress.Slider.Rect.PlaceAt(new Vector2(0.5f, 0), new Vector2(700, 58), new Vector2(0, 420));
        return screen.Add<SplashScreen>(splash => (splash.bar, splash.text) = (progress.Slider, progress.Label));
    }

    public void Show(bool showBar)
    {
        SceneObject.SetActive(true);
        bar.SceneObject.SetActive(showBar);
    }

    public void Hide() => SceneObject.SetActive(false);

    /// The number of steps that fill the bar.
    public void SetRequiredSteps(int n) => steps = n;

    public void SetProgression(float n, string text)
    {
        current = n;
        bar.Value = n / steps;
        this.text.Text = text;
    }

    public void IncreaseProgression(string text) => SetProgression(current + 1, text);
}
