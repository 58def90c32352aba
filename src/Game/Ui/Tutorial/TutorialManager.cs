namespace Quorvel.Pinegrove;

/// <summary>What the board asks about the tutorial, and what the tutorial learns from the game.</summary>
public sealed class TutorialManager
{
    private readonly TutorialService tutorialService;

    public TutorialManager(TutorialService tutorialService)
    {
        this.tutorialService = tutorialService;
        TutorialEvents.OnApplicationStarted.AddListener((_, _) => tutorialService.ResumeLastCheckpoint());
    }

    /// <summary>Whether a touch there belongs to the tutorial.</summary>
    public bool IsOverTutorialScreen(Vector2 screenPoint) => false;

    public bool IsOverTutorialWorld(Vector2 worldPoint) => false;

    public bool IsCurrentStep(string stepId) => false;

    /// <summary>Makes taps give the same to every player during the tutorial; -1 leaves them to chance.</summary>
    public int GetTutorialTappableSeed() => -1;

    /// <summary>Whether tiles may produce objects yet.</summary>
    public bool IsGenerationEnabled() => tutorialService.IsGroupCompleted(GeneralVariablesConfig.Instance.tutorialObjectGenerationEnableGroupId ?? "");

    public bool IsTutorialLootOpened() => tutorialService.IsStepCompleted("FirstLootOpen_1");

    /// <summary>The cell that the first loot falls on.</summary>
    public Vector2Int GetTutorialLootPosition() => new(19, 6);

    public void ClearTutorialLootPositions() { }
}
