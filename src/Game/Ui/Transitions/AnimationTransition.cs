using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Plays one clip on the way in and another one on the way out, and a third one in between if there is any. Nothing shows it yet.</summary>
public sealed class AnimationTransition : Behaviour, ITransition
{
    private AnimationPlayer? anim;
    private Routine? cr;

    public AnimationClip? InClip { get; set; }

    public AnimationClip? OutClip { get; set; }

    public AnimationClip? IdleClip { get; set; }

    public void Animate(TransitionType type, Action onComplete)
    {
        Cancel(type);
        if (type switch { TransitionType.Appear => "in", TransitionType.Disappear => "out", _ => null } is not { } clip)
            return;
        Player.Play(clip);
        // Not on the object itself: its routines wait while something covers the screen, and whoever hides it would wait as well.
        cr = SceneAttachment.AttachCoroutine(WaitForEnd(clip, onComplete));
    }

    public void Cancel(TransitionType type)
    {
        cr?.Stop();
        Player.Stop();
    }

    private AnimationPlayer Player
    {
        get
        {
            if (anim != null)
                return anim;
            anim = SceneObject.Need<AnimationPlayer>();
            foreach (var (name, clip) in (ReadOnlySpan<(string, AnimationClip?)>)[("in", InClip), ("out", OutClip), ("idle", IdleClip)])
            {
                if (clip != null)
                    anim.Add(clip, name);
            }
            return anim;
        }
    }

    private IEnumerator<Wait?> WaitForEnd(string clip, Action onComplete)
    {
        while (SceneObject.ActiveInHierarchy && Player.IsPlaying())
            yield return null;
        // What is covered on its way stands where it was going.
        if (!SceneObject.ActiveInHierarchy)
            Player.Pose(clip, Player.LengthOf(clip));
        if (clip == "in" && IdleClip != null)
            Player.Play("idle");
        onComplete();
    }
}
