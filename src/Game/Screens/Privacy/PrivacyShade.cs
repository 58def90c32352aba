namespace Quorvel.Pinegrove;

/// <summary>
/// Darkens what lies behind the privacy dialogs, a little before the game and as usual in it. It goes softly, so that one
/// dialog can follow another without a flicker.
/// </summary>
public sealed class PrivacyShade : Behaviour
{
    private const float BeforeTheGame = 0.3f;
    private const float InTime = 0.28f;
    private const float OutTime = 0.14f;

    private CanvasGroup? shade;
    private Tween? fading;
    private Tween? growing;

    /// <summary>None while no privacy dialog is open.</summary>
    public static PrivacyShade? Current { get; private set; }

    /// <summary>Not every dialog can be closed without an answer.</summary>
    public Button? Cross => SceneObject.GetAllInChildren<Button>().Find(static button => button.SceneObject.Name == "Close");

    private static SplashScreen? Splash => UIManager.Instance?.SplashScreen;

    protected override void OnEnabled()
    {
        Current = this;
        var isFresh = shade is not { SceneObject.ActiveSelf: true };
        shade ??= BuildShade();
        fading?.Cancel();
        shade.SceneObject.SetActive(true);
        shade.SceneObject.Need<Image>().Color = Splash is { IsGone: false } ? Palette.Curtain.WithAlpha(BeforeTheGame) : Palette.Curtain;
        Splash?.ShowsTitle = false;
        fading = Tween.Alpha(shade, 1, OutTime).Unscaled();
        if (!isFresh)
            return;
        Transform.LocalScale = new Vector3(0.7f, 0.7f, 1);
        growing = Tween.Scale(SceneObject, 1, InTime).Ease(Easing.Functions.BackEaseOut).Unscaled();
    }

    protected override void OnDisabled()
    {
        Current = null;
        growing?.Cancel();
        Transform.LocalScale = Vector3.One;
        Splash?.ShowsTitle = true;
        fading?.Cancel();
        if (shade.Exists())
            fading = Tween.Alpha(shade, 0, OutTime).Unscaled().OnComplete(() => shade.SceneObject.SetActive(false));
    }

    /// <summary>Not below the dialogs' own canvas, as it outlasts that by a moment.</summary>
    private static CanvasGroup BuildShade()
    {
        var canvas = SceneObject.InCanvas("PrivacyShade");
        canvas.Add<Canvas>().Order = PrivacyDialogs.Order - 1;
        canvas.Add<Image>();
        return canvas.Add<CanvasGroup>(static group => group.Alpha = 0);
    }
}
