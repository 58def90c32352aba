namespace Quorvel.Pinegrove;

/// Tells how far the player has come in the tutorial.
public interface ITutorialProgress
{
    bool IsGroupCompleted(string groupId);

    bool IsStepCompleted(string stepId);
}
