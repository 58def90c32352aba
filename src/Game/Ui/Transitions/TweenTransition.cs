namespace Quorvel.Pinegrove;

/// <summary>A transition made of one tween for each direction. The game's time scale does not slow it.</summary>
public abstract class TweenTransition : Behaviour, ITransition
{
    private Tween? tween;

    public float InDelay { get; set; }

    public float OutDelay { get; set; }

    public float InDuration { get; set; } = 0.2f;

    public float OutDuration { get; set; } = 0.2f;

    public Easing.Functions InEase { get; set; } = Easing.Functions.BackEaseOut;

    public Easing.Functions OutEase { get; set; } = Easing.Functions.BackEaseIn;

    public virtual void Animate(TransitionType transitionType, Action onComplete)
    {
        Cancel(transitionType);
        tween = transitionType switch
        {
            TransitionType.Appear => Appear(InDuration).Ease(InEase).Delay(InDelay),
            TransitionType.Disappear => Disappear(OutDuration).Ease(OutEase).Delay(OutDelay),
            _ => throw new ArgumentOutOfRangeException(nameof(transitionType), transitionType, null),
        };
        Shape(tween, transitionType);
        tween.Unscaled().OnComplete(onComplete);
    }

    public void Cancel(TransitionType type) => tween?.Cancel();

    /// <summary>Takes the place where the way in begins, and starts the tween.</summary>
    protected abstract Tween Appear(float seconds);

    protected abstract Tween Disappear(float seconds);

    /// <summary>The last word on the tween's course.</summary>
    protected virtual void Shape(Tween tween, TransitionType type) { }
}

/// <summary>Fades the object's canvas group.</summary>
public sealed class FadeTransition : TweenTransition
{
    public FadeTransition()
    {
        InDuration = OutDuration = 0.5f;
        InEase = OutEase = Easing.Functions.Linear;
    }

    /// <summary>Without it the object stays opaque until its screen is put to rest.</summary>
    public bool HasOut { get; set; } = true;

    public override void Animate(TransitionType transitionType, Action onComplete)
    {
        if (transitionType != TransitionType.Disappear || HasOut)
        {
            base.Animate(transitionType, onComplete);
            return;
        }
        Cancel(transitionType);
        Group.Alpha = 1;
        onComplete();
    }

    protected override Tween Appear(float seconds) => Fade(0, 1, seconds);

    protected override Tween Disappear(float seconds) => Fade(1, 0, seconds);

    private CanvasGroup Group => field ??= SceneObject.Need<CanvasGroup>();

    private Tween Fade(float from, float to, float seconds)
    {
        Group.Alpha = from;
        return Tween.Alpha(Group, to, seconds);
    }
}

/// <summary>Lets the object grow from a start size and shrink to an end size.</summary>
public sealed class ScaleTransition : TweenTransition
{
    public Vector2 InStartScale { get; set; }

    public Vector2 OutEndScale { get; set; }

    /// <summary>In place of the easing.</summary>
    public Curve? InCurve { get; set; }

    public Curve? OutCurve { get; set; }

    protected override Tween Appear(float seconds) => Scale(InStartScale, Vector2.One, seconds);

    protected override Tween Disappear(float seconds) => Scale(Vector2.One, OutEndScale, seconds);

    protected override void Shape(Tween tween, TransitionType type)
    {
        if ((type == TransitionType.Appear ? InCurve : OutCurve) is { } curve)
            tween.Ease(curve);
    }

    private Tween Scale(Vector2 from, Vector2 to, float seconds)
    {
        Transform.LocalScale = from;
        return Tween.Scale(SceneObject, to, seconds);
    }
}

/// <summary>Moves the object in from a start place and out to an end place; in between it stands at its anchor.</summary>
public sealed class SlideTransition : TweenTransition
{
    public Vector2 InStartPosition { get; set; }

    public Vector2 OutEndPosition { get; set; }

    protected override Tween Appear(float seconds) => Slide(InStartPosition, Vector2.Zero, seconds);

    protected override Tween Disappear(float seconds) => Slide(Vector2.Zero, OutEndPosition, seconds);

    private Tween Slide(Vector2 from, Vector2 to, float seconds)
    {
        Rect.AnchoredPosition = from;
        return Tween.MoveAnchored(SceneObject, to, seconds);
    }
}
