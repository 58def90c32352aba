using System.Diagnostics;

namespace Hollowmarch.Engine;

/// <summary>
/// The program's end, whoever asks for it. What it leaves behind is saved once, by whoever comes to it first: the main
/// thread or, where the library of windows never returns from a session that is gone, a guard beside it. Then the process
/// ends in any case.
/// </summary>
internal sealed class Ending(Action save) : IDisposable
{
    /// <summary>For the main thread to come to the save, and again for all that follows. Nearly always it needs much less.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(3);

    private readonly ManualResetEventSlim isOver = new();
    private bool isSaved;
    private int guards;

    /// <summary>
    /// The main thread holds it while the program is at work, and lets it go for the library of windows. So the guard finds
    /// everything in order, and disturbs no save, however long that takes.
    /// </summary>
    public Lock Turn { get; } = new();

    /// <summary>Any thread may call this.</summary>
    public void Begin()
    {
        App.Quit();
        if (Interlocked.Increment(ref guards) == 1)
            new Thread(Guard) { IsBackground = true, Name = "Ending" }.Start();
    }

    /// <summary>For whoever knows that this is the last moment.</summary>
    public void Save()
    {
        lock (Turn)
        {
            if (isSaved)
                return;
            isSaved = true;
            Guarded.Call(save, "saving at the end");
        }
    }

    public void Dispose() => isOver.Set();

    private void Guard()
    {
        if (isOver.Wait(Patience))
            return;
        Save();
        if (isOver.Wait(Patience))
            return;
        Log.Warning("The library of windows does not return, so the process ends without it");
        Process.GetCurrentProcess().Kill();
    }
}
