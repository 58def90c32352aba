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

/// <summary>Steps spread over frames, bound to a scene object.</summary>
public sealed class Routine : Wait
{
    private readonly IEnumerator<Wait?> steps;
    private Wait? wait;
    private long waitingSince;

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
            steps.Dispose();
    }

    private bool stepping;

    internal void Step(bool afterDrawing)
    {
        if (wait != null && wait.AfterDrawing != afterDrawing || wait == null && afterDrawing)
            return;
        if (waitingSince == Time.FrameCount && !afterDrawing || wait is { IsOver: false })
            return;
        Advance();
    }

    internal void Advance()
    {
        stepping = true;
        try
        {
            do
            {
                if (!steps.MoveNext())
                {
                    IsRunning = false;
                    return;
                }
                wait = steps.Current;
            }
            while (IsRunning && wait is { CanEndAtOnce: true, IsOver: true });
            waitingSince = Time.FrameCount;
        }
        catch (Exception exception)
        {
            IsRunning = false;
            Log.Exception(exception, $"{Host.Path}: routine");
        }
        finally
        {
            stepping = false;
            if (!IsRunning)
                steps.Dispose();
        }
    }
}

internal sealed class RoutineRunner
{
    private readonly List<Routine> routines = [];

    public Routine Start(SceneObject host, IEnumerator<Wait?> steps)
    {
        var routine = new Routine(host, steps);
        if (host.IsDestroyed || !host.ActiveInHierarchy)
        {
            Log.Warning($"{host.Path} rests, so its routine does not start");
            routine.Stop();
            return routine;
        }
        routine.Advance();
        if (routine.IsRunning)
            routines.Add(routine);
        return routine;
    }

    /// <summary>Takes every routine that has waited long enough one step further, in the order of their start.</summary>
    public void Step(bool afterDrawing)
    {
        var count = routines.Count;
        for (var i = 0; i < count; i++)
        {
            if (routines[i].IsRunning)
                routines[i].Step(afterDrawing);
        }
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
}
