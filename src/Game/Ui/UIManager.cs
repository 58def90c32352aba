namespace Quorvel.Pinegrove;

/// The one manager of all screens, on the main canvas.
public sealed class UIManager : Behaviour
{
    /// None until the main canvas has woken.
    public static UIManager? Instance { get; private set; }

    public SplashScreen SplashScreen { get; set; } = null!;

    protected override void OnAwake() => Instance = this;

    protected override void OnDestroyed() => Instance = null;
}
