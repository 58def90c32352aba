using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>
/// Somebody who wants or says something. The entry pops up and shrinks away again with its clips, and its successor waits until the
/// place is free.
/// </summary>
public abstract class UIVillagerEntry : Behaviour, UIMultiListController.IUIListElement
{
    /// <summary>The height of a card in the list of tasks.</summary>
    public const float Height = 152;

    private static readonly AnimationClip HideClip = new AnimationClip("Hide", 0.22f).Scale("Container", (0, 1), (0.06f, 1.05f), (0.22f, 0));
    private static readonly AnimationClip ShowClip = new AnimationClip("Show", 0.25f).Scale("Container", (0, 0), (0.18f, 1.06f), (0.25f, 1));

    private Tween? arrival;
    private Routine? leaving;

    /// <summary>All that is seen.</summary>
    public SceneObject container = null!;

    /// <summary>None for an entry that only comes and goes with its list.</summary>
    public AnimationPlayer? anim;
    public string showAnimName = ShowClip.Name;
    public string hideAnimName = HideClip.Name;

    /// <summary>On its way out.</summary>
    public bool isHiding { get; private set; }

    /// <summary>Whose entry it is.</summary>
    public string? actorId { get; protected set; }

    /// <summary>Else it waits unseen until there is some.</summary>
    public bool HasRoom { get; private set; } = true;

    /// <summary>How wide it would like to be.</summary>
    public virtual float Width => Rect.Size.x;

    public virtual void Pooled()
    {
        arrival?.Cancel();
        leaving?.Stop();
        isHiding = false;
        HasRoom = true;
    }

    public void SetRoom(bool hasRoom)
    {
        if (hasRoom == HasRoom)
            return;
        HasRoom = hasRoom;
        SceneObject.SetActive(hasRoom);
        if (hasRoom)
            Appear(animate: true);
    }

    /// <summary>Gives an entry its ways in and out.</summary>
    protected static AnimationPlayer Animate(SceneObject entry) => entry.Add<AnimationPlayer>(static player => player.Add(HideClip).Add(ShowClip));

    /// <param name="animate">Comes in after the time in which another one may be leaving; else it is there at once.</param>
    protected void Appear(bool animate)
    {
        arrival?.Cancel();
        isHiding = false;
        if (anim == null)
            return;
        anim.Pose(showAnimName, animate ? 0 : anim.LengthOf(showAnimName));
        container.SetActive(!animate);
        if (animate)
            arrival = Tween.DelayedCall(SceneObject, anim.LengthOf(hideAnimName), Enter);
    }

    protected virtual void Enter()
    {
        container.SetActive(true);
        anim!.Play(showAnimName);
    }

    protected void Leave(Action onComplete)
    {
        arrival?.Cancel();
        if (anim?.Play(hideAnimName) != true)
        {
            onComplete();
            return;
        }
        isHiding = true;
        if (ScreenRay.First(Input.LastPress)?.SceneObject.GetInParents<UIVillagerEntry>() == this)
            UIManager.Instance!.keptSpot.Keep();
        // Not on the entry itself: its routines wait while the panel is hidden, and the entry would come back with it.
        leaving = SceneAttachment.AttachCoroutine(WaitForEnd(onComplete));
    }

    private IEnumerator<Wait?> WaitForEnd(Action onComplete)
    {
        while (SceneObject.ActiveInHierarchy && anim!.IsPlaying(hideAnimName))
            yield return null;
        isHiding = false;
        onComplete();
    }
}
