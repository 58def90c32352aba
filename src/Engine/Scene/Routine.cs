namespace Hollowmarch.Engine;

/// <summary>
/// What a routine waits for before its next step. Yielding null waits for the next frame; a started
/// <see cref="Routine"/> can be yielded as it is.
/// </summary>
public abstract class Wait
{
    /// <summary>Goes on after the frame has been drawn.</summary>
    public static readonly Wait EndOfFrame = new Condition(static () => true) { AfterDrawing = true };

    /// <summary>Goes on in the first frame after that much game time; never in the same frame.</summary>
    public static Wait Seconds(float seconds)
    {
        var end = Time.Now + seconds;
        return new Condition(() => Time.Now >= end);
    }

    /// <summary>Like <see cref="Seconds"/>, but the time scale does not matter.</summary>
    public static Wait RealSeconds(float seconds)
    {
        var end = Time.UnscaledNow + seconds;
        return new Condition(() => Time.UnscaledNow >= end);
    }

    public static Wait Until(Func<bool> condition) => new Condition(condition);

    internal abstract bool IsOver { get; }

    /// <summary>Some waits need not last until the next frame when they are over already.</summary>
    internal virtual bool CanEndAtOnce => false;

    internal bool AfterDrawing { get; private init; }

    private sealed class Condition(Func<bool> condition) : Wait
    {
        internal override bool IsOver => condition();
    }
}

/// <summary>
/// Steps spread over frames, bound to a scene object. They end when it is switched off or destroyed. While something above
/// it rests they only wait, so whatever hides a screen or a thing for a moment leaves nothing unfinished.
/// </summary>
public sealed class Routine : Wait
{
    private readonly IEnumerator<Wait?> steps;
    private Wait? wait;
    private long waitingSince;
    private bool stepping;

    internal Routine(SceneObject host, IEnumerator<Wait?> steps)
    {
        Host = host;
        this.steps = steps;
    }

    public bool IsRunning { get; private set; } = true;

    internal SceneObject Host { get; }

    internal override bool IsOver => !IsRunning;

    internal override bool CanEndAtOnce => true;

    /// <summary>Ends the routine before its next step; "finally" blocks run.</summary>
    public void Stop()
    {
        if (!IsRunning)
            return;
        IsRunning = false;
        if (!stepping)
            Finish();
    }

    /// <summary>Goes one step further when the wait is over; a wait that began in this phase is not.</summary>
    internal void Step(bool afterDrawing)
    {
        var phase = Time.FrameCount * 2 + (afterDrawing ? 1 : 0);
        if ((wait?.AfterDrawing ?? false) != afterDrawing || waitingSince >= phase || !Host.ActiveInHierarchy)
            return;
        try
        {
            if (wait is { IsOver: false })
                return;
        }
        catch (Exception exception)
        {
            Log.Exception(exception, $"{Host.Path}: condition of a routine");
            Stop();
            return;
        }
        Advance(phase);
    }

    internal void Start() => Advance(Time.FrameCount * 2);

    private void Advance(long phase)
    {
        stepping = true;
        try
        {
            do
            {
                if (!steps.MoveNext())
                {
                    IsRunning = false;
                    break;
                }
                wait = steps.Current;
            }
            while (IsRunning && wait is { CanEndAtOnce: true, IsOver: true });
        }
        catch (Exception exception)
        {
            IsRunning = false;
            Log.Exception(exception, $"{Host.Path}: routine");
        }
        stepping = false;
        waitingSince = phase;
        if (!IsRunning)
            Finish();
    }

    private void Finish()
    {
        try
        {
            steps.Dispose();
        }
        catch (Exception exception)
        {
            Log.Exception(exception, $"{Host.Path}: end of a routine");
        }
    }
}

internal sealed class RoutineRunner
{
    private readonly List<Routine> routines = [];

    public Routine Start(SceneObject host, IEnumerator<Wait?> steps)
    {
        var routine = new Routine(host, steps);
        if (host.IsDestroyed || !host.ActiveSelf)
        {
            Log.Warning($"{host.Path} is switched off, so its routine does not start");
            routine.Stop();
            return routine;
        }
        // Listed before its first step, which may already switch the host off.
        routines.Add(routine);
        routine.Start();
        return routine;
    }

    /// <summary>
    /// Takes every routine that has waited long enough one step further, in the order of their start. When one ends,
    /// those that waited for it go on in the same frame.
    /// </summary>
    public void Step(bool afterDrawing)
    {
        var count = routines.Count;
        bool anyEnded;
        do
        {
            anyEnded = false;
            for (var i = 0; i < count; i++)
            {
                var routine = routines[i];
                if (!routine.IsRunning)
                    continue;
                routine.Step(afterDrawing);
                anyEnded |= !routine.IsRunning;
            }
        }
        while (anyEnded);
        routines.RemoveAll(static routine => !routine.IsRunning);
    }

    public void StopAll(SceneObject host)
    {
        for (var i = 0; i < routines.Count; i++)
        {
            if (routines[i].Host == host)
                routines[i].Stop();
        }
    }

    public void StopBelow(SceneObject top)
    {
        for (var i = 0; i < routines.Count; i++)
        {
            var place = routines[i].Host.Parent;
            while (place != null && place != top)
                place = place.Parent;
            if (place != null)
                routines[i].Stop();
        }
    }
}
