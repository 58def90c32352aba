namespace Quorvel.Pinegrove;

/// <summary>How windows and hints leave the screen: quickly, and never in the way of what the player does next.</summary>
internal static class WayOut
{
    public const float Seconds = 0.12f;

    /// <summary>Windows step back a little.</summary>
    public const float WindowScale = 0.92f;

    public const Easing.Functions Ease = Easing.Functions.QuadraticEaseIn;

    /// <summary>For what has to be gone at once: its picture leaves in its place.</summary>
    /// <param name="ground">Covers the window, and the picture lies on it.</param>
    public static void LeavePicture(SceneObject leaving, SceneObject ground, float scale = 1)
    {
        if (Afterimage.Leave(leaving, ground) is not { } picture)
            return;
        // From the next frame on: this one may take long, because it also makes the window that comes.
        Tween.DelayedCall(picture.SceneObject, 0, () =>
        {
            Tween.Scale(picture.SceneObject, scale, Seconds).Ease(Ease).Unscaled();
            Tween.Alpha(picture, 0, Seconds).Ease(Ease).Unscaled().OnComplete(picture.SceneObject.Destroy);
        });
    }
}
