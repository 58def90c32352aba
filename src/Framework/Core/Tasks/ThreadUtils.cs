namespace Quorvel.Framework;

public static class ThreadUtils
{
    /// <summary>
    /// Starts a thread; the framework has no other way. The program ends only after it, so its owner must stop it on quit.
    /// </summary>
    public static Thread runOnThread(Action action)
    {
        var thread = new Thread(() => action());
        thread.Start();
        return thread;
    }
}
