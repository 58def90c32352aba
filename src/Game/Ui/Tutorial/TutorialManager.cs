using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>What the game asks about the tutorial, and what the tutorial learns from the screens.</summary>
public sealed class TutorialManager
{
    /// <summary>While this group lasts, taps give the same to every player.</summary>
    private const string FirstGroup = "Merge";
    private const int TapSeed = 13;
    private const int LateTapSeed = 500;

    /// <summary>Where the first loot falls, and the cells that are cleared for it.</summary>
    private static readonly Vector2Int[] LootCells = [new(19, 6), new(18, 6), new(18, 5), new(19, 5)];

    private static readonly List<Graphic> Hits = [];

    private readonly TutorialService tutorialService;
    private readonly GameContext gameContext;
    private string? currentStep;
    private string? currentGroup;
    private double stepShowTime;

    public TutorialManager(TutorialService tutorialService, GameContext gameContext, UIManager screens)
    {
        this.tutorialService = tutorialService;
        this.gameContext = gameContext;
        screens.OnPopupOpened += static id => TutorialEvents.OnPopupOpened.Dispatch(new Dictionary<string, object?> { ["id"] = id });
        screens.OnPopupClosed += static id => TutorialEvents.OnPopupClosed.Dispatch(new Dictionary<string, object?> { ["id"] = id });
        TutorialEvents.OnApplicationStarted.AddListener((_, _) => tutorialService.ResumeLastCheckpoint());
        EventDispatcher.AddEventListener(Constants.Game.TUTORIAL_STEP_CHANGED, OnStepChanged);
    }

    /// <summary>Whether a touch there belongs to the tutorial.</summary>
    public bool IsOverTutorialScreen(Vector2 screenPoint)
    {
        if (string.IsNullOrEmpty(tutorialService.CurrentStepNode?.id))
            return false;
        ScreenRay.Cast(screenPoint, Hits);
        return Hits.Exists(static hit => hit.SceneObject.GetInParents<TutorialPanel>() != null);
    }

    public bool IsOverTutorialWorld(Vector2 worldPoint) =>
        IsOverTutorialScreen(gameContext.camera.comp.WorldToScreen(worldPoint));

    public bool IsCurrentStep(string stepId) => stepId != "" && tutorialService.CurrentStepNode?.id == stepId;

    /// <summary>The seed of what a tap gives; -1 leaves it to the object.</summary>
    public int GetTutorialTappableSeed() =>
        tutorialService.IsGroupCompleted(FirstGroup) ? -1
        : IsCurrentStep("tap_4") || IsCurrentStep("tap_5") ? LateTapSeed
        : TapSeed;

    /// <summary>Whether tiles may produce objects yet.</summary>
    public bool IsGenerationEnabled() => tutorialService.IsGroupCompleted(GeneralVariablesConfig.Instance.tutorialObjectGenerationEnableGroupId ?? "");

    /// <summary>Whether the player has been on the first mission. Nothing uses it yet.</summary>
    public bool IsTutorialLevelPlayed() => tutorialService.IsGroupCompleted(GeneralVariablesConfig.Instance.tutorialFirstMissionGroupId ?? "");

    public bool IsTutorialLootOpened() => tutorialService.IsStepCompleted("FirstLootOpen_1");

    /// <summary>The cell that the first loot falls on.</summary>
    public Vector2Int GetTutorialLootPosition() => LootCells[0];

    /// <summary>Moves away what stands where the first loot will lie. What finds no other place waits for one.</summary>
    public void ClearTutorialLootPositions()
    {
        if (gameContext.FindBoard() is not { } board)
            return;
        foreach (var cell in LootCells)
        {
            if (board.Get(EntityGrid.OBJECTS, cell, out var entity) && entity.MakeWay(cell, LootCells))
                entity.ReplacePosition(board.Presenter.GetWorldPosition(entity.gridElement.position));
        }
    }

    /// <summary>Reports how long the former step was shown.</summary>
    private void OnStepChanged(string eventType, IReadOnlyDictionary<string, object?>? payload)
    {
        if (payload?.TryGetValue("newStepId", out var step) != true)
            return;
        if (!string.IsNullOrEmpty(currentStep))
            AnalyticsUtils.SendTutorialFunnelEvent(currentGroup, currentStep, (float)(Time.UnscaledNow - stepShowTime));
        currentStep = step as string;
        stepShowTime = Time.UnscaledNow;
        if (payload.GetValueOrDefault("newGroupId") is string { Length: > 0 } group)
            currentGroup = group;
    }
}
