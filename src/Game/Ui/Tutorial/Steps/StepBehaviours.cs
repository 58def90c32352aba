namespace Quorvel.Pinegrove;

/// <summary>The player cannot move the view during the step.</summary>
public sealed class LockCamera : Behaviour, ITutorialStep
{
    public void Showed(string stepId) => Contexts.sharedInstance.game.LockCamera();

    public void Destroyed() => Contexts.sharedInstance.game.UnlockCamera();
}

/// <summary>Nothing on the board can be dragged during the step.</summary>
public sealed class DisableDragging : Behaviour, ITutorialStep
{
    public void Showed(string stepId) => Contexts.sharedInstance.input.DisableDragging();

    public void Destroyed() => Contexts.sharedInstance.input.EnableDragging();
}

/// <summary>Nothing on the board can be tapped during the step.</summary>
public sealed class DisableTapping : Behaviour, ITutorialStep
{
    public void Showed(string stepId) => Contexts.sharedInstance.input.DisableTapping();

    public void Destroyed() => Contexts.sharedInstance.input.EnableTapping();
}

/// <summary>Slows the game during the step; 0 pauses it. Nothing shows it yet.</summary>
public sealed class SetTimescale : Behaviour, ITutorialStep
{
    private float previousScale;

    public float targetTimescale;

    public void Showed(string stepId)
    {
        previousScale = Time.Scale;
        Time.Scale = targetTimescale;
    }

    public void Destroyed() => Time.Scale = previousScale;
}

/// <summary>The next run of the game goes on at another step than this one.</summary>
public sealed class SetCheckpoint : Behaviour, ITutorialStep
{
    public string groupId = "";

    /// <summary>"end" completes the group in place of setting a checkpoint.</summary>
    public string stepId = "";

    public void Showed(string shownStepId)
    {
        var tutorial = AppServices.Tutorial;
        if (stepId == "end")
        {
            tutorial.SetGroupCompleted(groupId);
            tutorial.SaveData();
        }
        else
        {
            tutorial.SetCheckpoint(groupId, stepId);
        }
    }
}

/// <summary>Clears the view for the step. Nothing shows it yet.</summary>
public sealed class CloseAllPopups : Behaviour, ITutorialStep
{
    public void Showed(string stepId) => UIManager.Instance!.HideAllPopups();
}

/// <summary>During the step the other groups may not speak, yet they hear what the player does on their own.</summary>
public sealed class LetOthersHear : Behaviour, ITutorialStep
{
    public void Showed(string stepId) => AppServices.Tutorial.HearWhatIsDone();
}

/// <summary>Tells the tutorial that its button was pressed.</summary>
public sealed class StepButton : Behaviour
{
    public const string ClickedEvent = "OnStepButtonClicked";

    public string buttonId = "";

    protected override void OnAwake() => SceneObject.Need<Button>().Clicked +=
        () => TutorialEventDispatcher.DispatchEvent(ClickedEvent, new Dictionary<string, object?> { ["id"] = buttonId });
}

/// <summary>Plays the way in of everything on its object and below, which wakes after it.</summary>
public sealed class TutorialTransitionController : Behaviour
{
    protected override void OnStart()
    {
        foreach (var transition in SceneObject.GetAllInChildren<ITransition>())
            transition.Animate(TransitionType.Appear, static () => { });
    }
}

/// <summary>Fades while the screen is touched, so that a hint never hides what the player is doing.</summary>
public sealed class HideOnInput : Behaviour
{
    private CanvasGroup group = null!;
    private AnimationPlayer? anim;
    private bool wasHeld;

    /// <summary>Opacity per second.</summary>
    public float speed = 10;

    protected override void OnAwake()
    {
        group = SceneObject.Need<CanvasGroup>();
        anim = SceneObject.Get<AnimationPlayer>();
    }

    protected override void OnFrame()
    {
        var isHeld = Input.Fingers.Any(static finger => !finger.HasEnded);
        if (wasHeld && !isHeld && anim != null)
        {
            foreach (var clip in anim.Clips)
                anim.Rewind(clip.Name);
        }
        wasHeld = isHeld;
        group.Alpha += (isHeld ? -speed : speed) * Time.DeltaTime;
    }
}
