using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Runs an action later, whatever becomes of the object that asked for it.</summary>
public static class Util
{
    /// <summary>With no frames to wait the action runs at once.</summary>
    public static void CallFrameDelayed(int frames, Action action) =>
        SceneAttachment.AttachCoroutine(PerformAfterFrame(frames, action));

    /// <summary>After seconds of game time.</summary>
    public static void CallTimeDelayed(float seconds, Action action) =>
        SceneAttachment.AttachCoroutine(WaitOnAction(seconds, action));

    /// <summary>After seconds of real time; the handle can stop it.</summary>
    public static Routine CallRealTimeDelayed(float seconds, Action action) =>
        SceneAttachment.AttachCoroutine(WaitRealTimeOnAction(seconds, action));

    public static IEnumerator<Wait?> PerformAfterFrame(int count, Action action)
    {
        for (; count > 0; count--)
            yield return null;
        action();
    }

    public static IEnumerator<Wait?> WaitOnAction(float seconds, Action action)
    {
        yield return Wait.Seconds(seconds);
        action();
    }

    public static IEnumerator<Wait?> WaitRealTimeOnAction(float seconds, Action action)
    {
        yield return Wait.RealSeconds(seconds);
        action();
    }
}
