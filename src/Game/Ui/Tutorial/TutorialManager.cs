namespace Quorvel.Pinegrove;

/// What the board asks about the tutorial, and what the tutorial learns from the game.
public sealed class TutorialManager
{
    private readonly TutorialService tutorialService;

    public TutorialManager(TutorialService tutorialService)
    {
        this.tutorialService = tutorialService;
        TutorialEvents.OnApplicationStarted.AddListener((_, _) => tutorialService.ResumeLastCheckpoint());
    }

    /// Whether a touch there belongs to the tutorial.
    public bool IsOverTutorialScreen(Vector2 screenPoint) => false;

    public bool IsOverTutorialWorld(Vector2 worldPoint) => false;

    public bool IsCurrentStep(string stepId) => false;

    /// Makes taps give the same to every player during the tutorial; -1 leaves them to chance.
    public int GetTutorialTappableSeed() => -1;

    /// Whether tiles may produce objects yet.
    public bool IsGenerationEnabled() => tutorialService.IsGroupCompleted(GeneralVariablesConfig.Instance.tutorialObjectGenerationEnableGroupId ?? "");

    public bool IsTutorialLootOpened() => tutorialService.IsStepCompleted("FirstLootOpen_1");

    /// The cell that the first loot falls on.
    public Vector2Int GetTutorialLootPosition() => new(19, 6);

    public void ClearTutorialLootPositions() { }
}
