namespace Quorvel.Pinegrove;

/// <summary>Covers the game while it loads: the camp at sunrise, the title, and a bar that counts the steps.</summary>
public sealed class SplashScreen : Behaviour
{
    private SplashPicture picture = null!;
    private Slider bar = null!;
    private Label text = null!;
    private int steps = 1;
    private float current;

    public static SplashScreen Build(SceneObject parent)
    {
        var screen = Kit.Box(parent, "SplashScreen");
        screen.Rect.Stretch();
        screen.Add<Image>(image => image.Color = Color.Clear); // keeps touches from the game
        var picture = SplashPicture.Build(screen);
        var progress = Kit.Bar(screen, 720, 66);
        progress.Slider.Rect.PlaceAt(new Vector2(0.5f, 0), new Vector2(720, 66), new Vector2(0, 260));
        progress.Slider.SceneObject.SetActive(false);
        return screen.Add<SplashScreen>(splash =>
        {
            splash.picture = picture;
            splash.bar = progress.Slider;
            splash.text = progress.Label;
        });
    }

    /// <summary>Something of the game can be seen.</summary>
    public bool IsGone => !IsActive;

    /// <summary>Only one title is seen at a time, and the privacy notice brings one.</summary>
    public bool ShowsTitle { set => picture.ShowsTitle = value; }

    public void Show(bool showBar)
    {
        SceneObject.SetActive(true);
        bar.SceneObject.SetActive(showBar);
    }

    public void Hide() => SceneObject.SetActive(false);

    /// <summary>The number of steps that fill the bar.</summary>
    public void SetRequiredSteps(int n) => steps = n;

    public void SetProgression(float n, string text)
    {
        current = n;
        bar.Value = n / steps;
        this.text.Text = text;
    }

    public void IncreaseProgression(string text) => SetProgression(current + 1, text);
}
