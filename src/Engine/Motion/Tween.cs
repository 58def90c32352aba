namespace Hollowmarch.Engine;

/// <summary>Something with an opacity of its own that can be faded.</summary>
public interface IFading
{
    float Alpha { get; set; }

    SceneObject SceneObject { get; }
}

/// <summary>
/// A change spread over time. It belongs to a scene object: it goes on while that object rests and ends without a word
/// when it is destroyed. The start value is read when the change begins, after any delay.
/// </summary>
public sealed class Tween
{
    private readonly SceneObject? owner;
    private readonly float seconds;
    private readonly Action? begin;
    private readonly Action<float> apply;
    private Func<float, float> ease = Easing.Linear;
    private Action? completed;
    private float elapsed;
    private bool stepped;
    private bool begun;
    private bool unscaled;
    private Repeat repeat;

    private enum Repeat { Once, Loop, PingPong }

    private Tween(SceneObject? owner, float seconds, Action? begin, Action<float> apply)
    {
        this.owner = owner;
        this.seconds = seconds;
        this.begin = begin;
        this.apply = apply;
        Tweens.Running.Add(this);
    }

    public bool IsRunning { get; private set; } = true;

    public static Tween Scale(SceneObject target, Vector3 to, float seconds) =>
        Change(target, seconds, () => target.Transform.LocalScale, to, value => target.Transform.LocalScale = value);

    public static Tween Scale(SceneObject target, float to, float seconds) => Scale(target, Vector3.One * to, seconds);

    public static Tween MoveLocal(SceneObject target, Vector3 to, float seconds) =>
        Change(target, seconds, () => target.Transform.LocalPosition, to, value => target.Transform.LocalPosition = value);

    public static Tween MoveLocalY(SceneObject target, float to, float seconds) =>
        Change(target, seconds, () => target.Transform.LocalPosition.y, to, value =>
        {
            var place = target.Transform.LocalPosition;
            target.Transform.LocalPosition = new Vector3(place.x, value, place.z);
        });

    public static Tween MoveAnchored(SceneObject target, Vector2 to, float seconds) =>
        Change(target, seconds, () => target.Rect.AnchoredPosition, to, value => target.Rect.AnchoredPosition = value);

    /// <summary>Turns to an angle in degrees, counter-clockwise.</summary>
    public static Tween Rotate(SceneObject target, float to, float seconds) =>
        Change(target, seconds, () => target.Transform.Rotation, to, value => target.Transform.Rotation = value);

    public static Tween Alpha(IFading target, float to, float seconds) =>
        Change(target.SceneObject, seconds, () => target.Alpha, to, value => target.Alpha = value);

    /// <summary>Hands over every value on the way from one number to another.</summary>
    public static Tween Value(float from, float to, float seconds, Action<float> apply, SceneObject? owner = null) =>
        new(owner, seconds, null, k => apply(from + (to - from) * k));

    /// <summary>Calls once after some time, unless the owner is destroyed or the call cancelled before.</summary>
    public static Tween DelayedCall(SceneObject? owner, float seconds, Action action) =>
        new Tween(owner, seconds, null, static _ => { }).OnComplete(action);

    /// <summary>Ends everything that runs on the object itself; its children go on.</summary>
    /// <param name="complete">True jumps to the end values and makes the completion calls.</param>
    public static void CancelAll(SceneObject owner, bool complete = false)
    {
        var running = Tweens.Running;
        for (var i = running.Count - 1; i >= 0; i--)
        {
            if (running[i].owner == owner)
                running[i].Cancel(complete);
        }
    }

    public Tween Ease(Easing.Functions function) => Ease(k => k >= 1 ? 1 : Easing.Interpolate(k, function));

    /// <summary>The curve is read from 0 to its <see cref="Curve.Duration"/> over the whole time.</summary>
    public Tween Ease(Curve curve) => Ease(k => curve.At(k * curve.Duration));

    public Tween Ease(Func<float, float> curve)
    {
        ease = curve;
        return this;
    }

    public Tween Delay(float wait)
    {
        elapsed = -wait;
        return this;
    }

    /// <summary>There and back without end.</summary>
    public Tween PingPong()
    {
        repeat = Repeat.PingPong;
        return this;
    }

    /// <summary>Again from the start without end.</summary>
    public Tween Loop()
    {
        repeat = Repeat.Loop;
        return this;
    }

    /// <summary>Runs on real time, whatever the time scale.</summary>
    public Tween Unscaled()
    {
        unscaled = true;
        return this;
    }

    /// <summary>Called once at the end, never after a cancel without completion. Several calls are made in order.</summary>
    public Tween OnComplete(Action action)
    {
        completed += action;
        return this;
    }

    /// <param name="complete">True jumps to the end value and makes the completion call.</param>
    public void Cancel(bool complete = false)
    {
        if (!IsRunning)
            return;
        if (complete && !IsOrphan)
            Finish();
        else
            IsRunning = false;
    }

    internal void Step()
    {
        if (IsOrphan)
        {
            IsRunning = false;
            return;
        }
        try
        {
            // The first picture shows the start, however long that frame was.
            if (stepped)
                elapsed += unscaled ? MathF.Min(Time.UnscaledDeltaTime, Time.LongestFrame) : Time.DeltaTime;
            stepped = true;
            if (elapsed < 0)
                return;
            if (repeat == Repeat.Once && elapsed >= seconds)
                Finish();
            else
                Show(Progress);
        }
        catch (Exception exception)
        {
            IsRunning = false;
            Log.Exception(exception, $"{owner?.Path}: tween");
        }
    }

    private bool IsOrphan => owner is { IsDestroyed: true };

    private float Progress
    {
        get
        {
            if (seconds <= 0)
                return 1;
            var rounds = elapsed / seconds;
            return repeat switch
            {
                Repeat.Loop => rounds % 1,
                Repeat.PingPong => 1 - MathF.Abs(rounds % 2 - 1),
                _ => rounds,
            };
        }
    }

    private void Finish()
    {
        IsRunning = false;
        Show(1);
        completed?.Invoke();
    }

    private void Show(float progress)
    {
        if (!begun)
        {
            begun = true;
            begin?.Invoke();
        }
        apply(ease(progress));
    }

    private static Tween Change(SceneObject target, float seconds, Func<float> read, float to, Action<float> write)
    {
        var from = to;
        return new Tween(target, seconds, () => from = read(), k => write(from + (to - from) * k));
    }

    private static Tween Change(SceneObject target, float seconds, Func<Vector3> read, Vector3 to, Action<Vector3> write)
    {
        var from = to;
        return new Tween(target, seconds, () => from = read(), k => write(from + (to - from) * k));
    }
}

/// <summary>All running tweens, in the order of their start.</summary>
internal static class Tweens
{
    public static readonly List<Tween> Running = [];

    /// <summary>Moves everything on by one frame. Tweens started meanwhile begin with the next one.</summary>
    public static void Step()
    {
        var count = Running.Count;
        for (var i = 0; i < count; i++)
        {
            if (Running[i].IsRunning)
                Running[i].Step();
        }
        Running.RemoveAll(static tween => !tween.IsRunning);
    }

    public static void Reset() => Running.Clear();
}
