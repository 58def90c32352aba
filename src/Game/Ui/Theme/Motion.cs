namespace Quorvel.Pinegrove;

/// <summary>How the parts of a screen come and go.</summary>
public static class Motion
{
    /// <summary>Seconds in which a popup leaves. It goes at once to the eye, and the light comes back behind it.</summary>
    public const float WayOut = 0.25f;

    private static readonly Curve Swell = new((0, 1), (0.4f, 1.2f), (0.7f, 0.94f), (1, 1));

    /// <summary>Lets something ready swell a little, again and again, so that one sees where to tap.</summary>
    public static PulsatingAnimation Breathe(SceneObject element) => element.Add<PulsatingAnimation>(static pulse =>
    {
        pulse.playOnEnable = true;
        pulse.curve = new Curve((0, 1), (0.25f, 1.06f), (0.7f, 1));
        pulse.cooldownUntilNextAnimation = 3;
    });

    /// <summary>Lets something swell twice, to be seen by whoever looks elsewhere.</summary>
    public static void Nudge(SceneObject element)
    {
        Tween.CancelAll(element);
        Tween.Value(0, 2, 0.7f, t => element.Transform.LocalScale = Vector3.One * Swell.At(t % 1), element);
    }

    public static void Hide(params ReadOnlySpan<CanvasGroup> parts)
    {
        foreach (var part in parts)
        {
            Tween.CancelAll(part.SceneObject);
            part.SceneObject.SetActive(false);
        }
    }

    public static Tween FadeIn(CanvasGroup part, float seconds)
    {
        Tween.CancelAll(part.SceneObject);
        part.Alpha = 0;
        part.SceneObject.SetActive(true);
        return Tween.Alpha(part, 1, seconds);
    }
}
