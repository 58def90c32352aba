namespace Quorvel.Pinegrove;

/// <summary>Only takes its time, so that a screen stays while something else ends. Nothing shows it yet.</summary>
public sealed class DelayTransition : Behaviour, ITransition
{
    public float Delay { get; set; }

    public void Animate(TransitionType type, Action onComplete)
    {
        Cancel(type);
        Tween.DelayedCall(SceneObject, Delay, onComplete).Unscaled();
    }

    public void Cancel(TransitionType type) => Tween.CancelAll(SceneObject);
}
