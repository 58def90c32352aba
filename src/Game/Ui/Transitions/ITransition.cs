namespace Quorvel.Pinegrove;

public enum TransitionType
{
    Appear = 0,
    Disappear = 1,
}

/// <summary>A way for a screen, or a part of it, to come and go. A screen waits for all that it carries.</summary>
public interface ITransition
{
    /// <summary>Calls back once at the end.</summary>
    void Animate(TransitionType type, Action onComplete);

    /// <summary>Stops where it stands and never calls back.</summary>
    void Cancel(TransitionType type);
}
