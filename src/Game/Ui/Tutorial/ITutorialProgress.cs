namespace Quorvel.Pinegrove;

/// <summary>Tells how far the player has come in the tutorial.</summary>
public interface ITutorialProgress
{
    bool IsGroupCompleted(string groupId);

    bool IsStepCompleted(string stepId);
}
