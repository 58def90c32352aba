using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// The game as a program that a host runs. One process can start it several times.
public static class GameProgram
{
    /// Begins work on other threads that the start will need. Optional, and called before the window opens.
    public static void Prepare()
    {
        SplashPicture.ReadAhead();
        DataService.ReadAhead();
    }

    public static void Start() => FirstScene.Build();

    /// Begins again as if the program had just been started. Nothing is saved.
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

    /// Puts everything that the game keeps in static members back to its beginning.
    public static void Reset()
    {
        GameServices.Reset();
        ObjectPreviewer.Reset();
        SceneObjectPool.Reset();
        FeatureLock.Reset();
        ObjectTagLookup.Reset();
        TutorialEventDispatcher.Reset();
        Contexts.sharedInstance = null;
        QVApp.Reset();
    }
}
