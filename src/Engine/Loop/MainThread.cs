namespace Hollowmarch.Engine;

/// <summary>The way back for results of other threads: posted actions run at the start of the next frame, in order.</summary>
public static class MainThread
{
    private static readonly Lock Gate = new();
    private static List<Action> waiting = [];
    private static List<Action> running = [];

    /// <summary>Any thread may call this. The action never runs inside the call.</summary>
    public static void Post(Action action)
    {
        lock (Gate)
            waiting.Add(action);
    }

    internal static void RunPosted()
    {
        lock (Gate)
        {
            if (waiting.Count == 0)
                return;
            (waiting, running) = (running, waiting);
        }
        foreach (var action in running)
            Guarded.Call(action, "posted action");
        running.Clear();
    }

    internal static void Reset()
    {
        lock (Gate)
            waiting.Clear();
    }
}
