using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Leads the player through the first steps. Without any tutorial loaded every part of it counts as completed.</summary>
public sealed class TutorialService : AbstractService, ITutorialProgress
{
    /// <summary>Loads the progress and the parts of the tutorial.</summary>
    public void Initialize() { }

    public bool IsGroupCompleted(string groupId) => true;

    public bool IsStepCompleted(string stepId) => true;

    public void SetGroupCompleted(string groupId) { }

    public void RemoveGraph(string groupId) { }

    public void ResumeLastCheckpoint() { }
}
