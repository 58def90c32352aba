using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// Whatever the game keeps in static members, put back to its beginning, so that one process can start it several times.
public static class GameStatics
{
    public static void Reset()
    {
        GameServices.Reset();
        SceneObjectPool.Reset();
        FeatureLock.Reset();
        ObjectTagLookup.Reset();
        TutorialEventDispatcher.Reset();
        Contexts.sharedInstance = null;
        QVApp.Reset();
    }
}
