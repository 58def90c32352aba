using Quorvel.Tutorial;

namespace Quorvel.Pinegrove;

/// <summary>A part of a step that does something to the game while the step is shown.</summary>
public interface ITutorialStep
{
    void Showed(string stepId);

    /// <summary>The step is about to go.</summary>
    void Destroyed() { }
}

/// <summary>Shows the steps of the tutorial, one at a time, on the canvas that carries it.</summary>
public sealed class TutorialPanel : Behaviour
{
    /// <summary>Templates of steps are named after them.</summary>
    public const string StepsFolder = "Tutorial/Steps/";

    private SceneObject? currentStepObject;
    private List<ITutorialStep> stepObjects = [];

    /// <param name="step">Nothing takes the present step away.</param>
    public void ShowStep(StepTutorialNode? step)
    {
        if (currentStepObject.Exists())
        {
            foreach (var part in stepObjects)
                part.Destroyed();
            currentStepObject.Destroy();
        }
        currentStepObject = step?.GetStepTemplate()?.Instantiate(SceneObject);
        stepObjects = currentStepObject?.GetAllInChildren<ITutorialStep>() ?? [];
        foreach (var part in stepObjects)
            part.Showed(step!.id);
    }
}
