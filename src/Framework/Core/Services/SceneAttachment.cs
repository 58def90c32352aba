namespace Quorvel.Framework;

/// <summary>Lives in the scene for the framework's sake: services that are no scene objects run their routines here.</summary>
public sealed class SceneAttachment : Behaviour
{
    public const string OBJECT_NAME = "_SceneAttachment";

    private static SceneAttachment? _instance;

    private readonly List<Action> _updateListeners = [];
    private readonly List<Action<bool>> _pauseListeners = [];

    /// <summary>The living attachment; made when there is none, or when the old one has been destroyed.</summary>
    public static SceneAttachment GetInstance()
    {
        if (!_instance.Exists() || _instance.SceneObject.Scene != Scene.Current)
            _instance = new SceneObject(OBJECT_NAME).Add<SceneAttachment>();
        return _instance;
    }

    public static Routine AttachCoroutine(IEnumerator<Wait?> routine) => GetInstance().StartRoutine(routine);

    public static void KillCoroutine(Routine handle) => handle.Stop();

    public static void NextFrame(Action action)
    {
        AttachCoroutine(Steps());

        IEnumerator<Wait?> Steps()
        {
            yield return null;
            action();
        }
    }

    /// <summary>Called every frame from the next one on.</summary>
    public static void AddUpdateListener(Action action) => Add(GetInstance()._updateListeners, action);

    public static void RemoveUpdateListener(Action action) => GetInstance()._updateListeners.Remove(action);

    /// <summary>Called with true when the application is paused and with false when it goes on.</summary>
    public static void AddPauseListener(Action<bool> action) => Add(GetInstance()._pauseListeners, action);

    public static void RemovePauseListener(Action<bool> action) => GetInstance()._pauseListeners.Remove(action);

    protected override void OnFrame()
    {
        if (_updateListeners.Count == 0)
            return;
        foreach (var listener in _updateListeners.ToArray())
            listener();
    }

    protected override void OnPause(bool paused)
    {
        foreach (var listener in _pauseListeners.ToArray())
            listener(paused);
    }

    private static void Add<T>(List<T> listeners, T listener)
    {
        if (!listeners.Contains(listener))
            listeners.Add(listener);
    }
}
