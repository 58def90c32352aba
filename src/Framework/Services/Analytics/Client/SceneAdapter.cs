namespace Quorvel.Framework.Analytics;

/// <summary>The client's place in the scene: tells it of pauses and the end, and runs its routines.</summary>
public sealed class SceneAdapter : Behaviour, ICoroutineController
{
    private Mode m_mode;
    private Action<bool>? m_onPause;
    private Action? m_onApplicationQuit;

    public SceneAdapter Configurate(Mode mode)
    {
        m_mode = mode;
        return this;
    }

    public void AddListeners(Action<bool> onPause, Action onApplicationQuit)
    {
        (m_onPause, m_onApplicationQuit) = (onPause, onApplicationQuit);
        Trace("Added listeners.");
    }

    public void RemoveListeners()
    {
        m_onPause = null;
        m_onApplicationQuit = null;
        Trace("Removing listeners.");
    }

    Routine ICoroutineController.Start(IEnumerator<Wait?> enumerator) => StartRoutine(enumerator);

    void ICoroutineController.Stop(Routine handle) => handle.Stop();

    protected override void OnPause(bool paused)
    {
        Trace($"Pause Received: {paused}");
        m_onPause?.Invoke(paused);
    }

    protected override void OnQuit()
    {
        Trace("Quit Received.");
        m_onApplicationQuit?.Invoke();
    }

    /// <summary>The game can begin again within the same process; the next client then needs the files.</summary>
    protected override void OnDestroyed() => m_onApplicationQuit?.Invoke();

    private void Trace(string text)
    {
        if (m_mode == Mode.DEBUG)
            Log.Info($"[QVA, SceneAdapter] {text}");
    }
}
