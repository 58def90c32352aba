/*
 * Lets tests see what the engine does: Probe records its lifecycle callbacks through Note, and
 * LogCatcher gathers log entries from its construction until it is disposed.
 */
namespace Hollowmarch.Engine.Tests;

/// <summary>Writes down every callback.</summary>
internal class Probe : Behaviour
{
    /// <summary>
    /// Can be replaced by a list that several probes share, which then shows the order across
    /// objects.
    /// </summary>
    public List<string> Calls = [];

    public string Name = "";

    public Action<string>? Act;

    protected override void OnAwake() => Note("awake");

    protected override void OnEnabled() => Note("enabled");

    protected override void OnStart() => Note("start");

    protected override void OnFrame() => Note("frame");

    protected override void OnLateFrame() => Note("late");

    protected override void OnDisabled() => Note("disabled");

    protected override void OnPause(bool paused) => Note(paused ? "pause" : "resume");

    protected override void OnQuit() => Note("quit");

    protected override void OnDestroyed() => Note("destroyed");

    private void Note(string call)
    {
        // Recorded first, so the call is kept even when Act throws.
        Calls.Add(Name + call);
        Act?.Invoke(call);
    }
}

/// <summary>Collects what is logged, in place of the console.</summary>
internal sealed class LogCatcher : IDisposable
{
    public LogCatcher() => Log.Written += Catch;

    public List<LogEntry> Entries { get; } = [];

    public void Dispose() => Log.Written -= Catch;

    private void Catch(LogEntry entry)
    {
        // Keeps threads that log at the same time from damaging the list.
        lock (Entries)
            Entries.Add(entry);
    }
}
