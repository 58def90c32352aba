namespace Quorvel.Pinegrove;

/// <summary>
/// Tells the tutorial of each new button that the player sees, once a second until its step has been shown: when it came,
/// another hint may have been leading, or the player was busy.
/// </summary>
public sealed class Introductions : Behaviour
{
    /// <summary>Whoever has played on for so many levels has found out.</summary>
    private const int Novelty = 3;

    /// <summary>Seconds between two new buttons: a visit to the camp is for playing, and one piece of news is enough.</summary>
    private const int Pause = 15 * 60;

    private static readonly Dictionary<string, (int Level, HintTarget Button)> Features = [];

    private static double next;

    private TutorialPanel panel = null!;

    private static int Level => Contexts.sharedInstance.player.playerDataEntity is { hasPlayerLevel: true } player ? player.playerLevel.value : 0;

    /// <param name="level">From here on the button is worth a word.</param>
    public static void Add(string step, int level, HintTarget button) => Features[step] = (level, button);

    /// <summary>One has just been shown.</summary>
    public static void Rest() => next = Time.UnscaledNow + Pause;

    protected override void OnAwake()
    {
        next = 0;
        panel = SceneObject.Need<TutorialPanel>();
    }

    protected override void OnFrame()
    {
        if (Time.UnscaledNow < next || !panel.IsCalm || UIManager.Instance is not { SplashScreen.IsGone: true })
            return;
        next = Time.UnscaledNow + 1;
        foreach (var (step, (level, button)) in Features)
        {
            if (Level >= level && Level < level + Novelty && !AppServices.Tutorial.IsStepCompleted(step) && button() != null)
                StepButton.Tell(step);
        }
    }
}
