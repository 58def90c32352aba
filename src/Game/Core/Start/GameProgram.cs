using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>The game as a program that a host runs. One process can start it several times.</summary>
public static class GameProgram
{
    /// <summary>Begins work on other threads that the start will need. Optional, and called before the window opens.</summary>
    public static void Prepare()
    {
        SplashPicture.ReadAhead();
        ContentLoader.ReadAhead();
    }

    public static void Start() => FirstScene.Build();

    /// <summary>Begins again as if the program had just been started. Nothing is saved.</summary>
    public static void Restart()
    {
        foreach (var root in Scene.Current.RootObjects)
            root.Destroy();
        // In the next frame the old scene has left.
        MainThread.Post(static () =>
        {
            Reset();
            Start();
        });
    }

    /// <summary>Puts everything static back to its beginning. Singletons of the game are <see cref="PerRun{T}"/> and need no line here.</summary>
    public static void Reset()
    {
        Contexts.sharedInstance = null;
        QVApp.Reset();
    }
}
