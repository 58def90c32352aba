namespace Quorvel.Pinegrove;

public enum TransitionType
{
    Appear = 0,
    Disappear = 1,
}

/// A way for a screen, or a part of it, to come and go. A screen waits for all that it carries.
public interface ITransition
{
    /// Calls back once at the end.
    void Animate(TransitionType type, Action onComplete);

    /// Stops where it stands and never calls back.
    void Cancel(TransitionType type);
}
