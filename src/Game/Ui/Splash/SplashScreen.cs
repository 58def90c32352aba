namespace Quorvel.Pinegrove;

/// <summary>Covers the game while it loads: the camp at sunrise, the title, and a bar that counts the steps.</summary>
public sealed class SplashScreen : Behaviour
{
    private SplashPicture picture = null!;
    private Slider bar = null!;
    private Label text = null!;
    private int steps = 1;
    private float current;

    public override void Build()
    {
        Rect.Stretch();
        SceneObject.Add<Image>(static image => image.Color = Color.Clear); // keeps touches from the game
        picture = Kit.Box(SceneObject, "SplashPicture").Add<SplashPicture>();
        (bar, text) = Kit.Bar(SceneObject, 720, 66);
        bar.Rect.PlaceAt(new Vector2(0.5f, 0), new Vector2(720, 66), new Vector2(0, 260));
        bar.SceneObject.SetActive(false);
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
