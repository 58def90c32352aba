namespace Quorvel.Framework;

/// <summary>Runs routines for code that is no scene object; tests hand in their own.</summary>
public interface ICoroutineController
{
    Routine Start(IEnumerator<Wait?> enumerator);

    void Stop(Routine handle);
}

public sealed class CoroutineContollerImpl : ICoroutineController
{
    public Routine Start(IEnumerator<Wait?> enumerator) => SceneAttachment.AttachCoroutine(enumerator);

    public void Stop(Routine handle) => SceneAttachment.KillCoroutine(handle);
}
