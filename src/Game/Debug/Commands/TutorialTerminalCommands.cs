using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Console commands for the tutorial.</summary>
public static class TutorialTerminalCommands
{
    private static TutorialService Tutorial => AppServices.Tutorial;

    [TerminalCommand("tutorial_send_event")]
    public static void SendEvent(string eventId) => TutorialEventDispatcher.DispatchEvent(eventId);

    [TerminalCommand("is_tutorial_group_completed")]
    public static void PrintGroupCompleted(string groupId) => Terminal.Logger.Log($"{groupId}: {Tutorial.IsGroupCompleted(groupId)}");

    [TerminalCommand("is_tutorial_step_completed")]
    public static void PrintStepCompleted(string stepId) => Terminal.Logger.Log($"{stepId}: {Tutorial.IsStepCompleted(stepId)}");

    [TerminalCommand("tutorial_data")]
    public static void PrintData() => Terminal.Logger.Log(QVJson.Serialize(Tutorial.TutorialData));

    [TerminalCommand("current_tutorial")]
    public static void PrintCurrentStep() => Terminal.Logger.Log(Tutorial.CurrentStepNode?.id);

    [TerminalCommand("resume_tutorial")]
    public static void Resume()
    {
        var checkpoint = Tutorial.TutorialData.checkpoint;
        if (string.IsNullOrEmpty(checkpoint.groupId))
        {
            Terminal.Logger.Log("No checkpoint");
            return;
        }
        Terminal.Logger.Log($"Resuming tutorial GroupID: {checkpoint.groupId} StepID: {checkpoint.stepId}");
        Tutorial.ResumeLastCheckpoint();
    }

    [TerminalCommand("disable_tutorial_view")]
    public static void HideView() => UIManager.Instance!.tutorialCanvas.SetActive(false);

    [TerminalCommand("enable_tutorial_view")]
    public static void ShowView() => UIManager.Instance!.tutorialCanvas.SetActive(true);

    [TerminalCommand("disable_tutorial")]
    public static void Disable() => Tutorial.IsTutorialDisabled = true;

    [TerminalCommand("enable_tutorial")]
    public static void Enable() => Tutorial.IsTutorialDisabled = false;
}
