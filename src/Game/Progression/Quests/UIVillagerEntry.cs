using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>
/// What a villager wants, in the column of tasks. It glides in and out again, and its successor waits until the place is free.
/// </summary>
public abstract class UIVillagerEntry : Behaviour, UIMultiListController.IUIListElement
{
    /// <summary>The height of a line.</summary>
    public const float Height = 152;

    private const string Show = "Show", Drop = "Drop";

    private static readonly AnimationClip HideClip = new AnimationClip("Hide", 0.22f)
        .MoveX("Container", (0, 0), (0.06f, 12), (0.22f, -520)).MoveY("Container", (0, 0));

    private static readonly AnimationClip LiftClip = new AnimationClip("Lift", 0.22f)
        .MoveY("Container", (0, 0), (0.06f, -10), (0.22f, 460)).MoveX("Container", (0, 0));

    /// <summary>The next wish comes where the last one was: its button pops up when a finger that still taps on has had time to stop.</summary>
    private static AnimationClip ShowButtonLate(AnimationClip clip) => clip
        .Scale("Hand", (0, 0), (0.89f, 0), (0.9f, 0.7f), (0.96f, 1.12f), (1, 1))
        .Add("Hand", [(0, 0), (0.89f, 0), (0.9f, 1)], static hand => hand.Need<CanvasGroup>().BlocksRaycasts ? 1 : 0, static (hand, value) => hand.Need<CanvasGroup>().BlocksRaycasts = value >= 0.5f);

    private static AnimationClip ShowClip(float length) => new AnimationClip(Show, length)
        .MoveX("Container", (0, -520), (0.18f, 12), (0.25f, 0)).MoveY("Container", (0, 0));

    /// <summary>On the rail one would cross its neighbours, so it comes from above.</summary>
    private static AnimationClip DropClip(float length) => new AnimationClip(Drop, length)
        .MoveY("Container", (0, 460), (0.18f, -10), (0.25f, 0)).MoveX("Container", (0, 0));

    private Tween? arrival;
    private Routine? leaving;
    private Action fit = static () => { };

    /// <summary>All that is seen.</summary>
    public SceneObject container = null!;

    /// <summary>None for an entry that only comes and goes with its list.</summary>
    public AnimationPlayer? anim;
    public string showAnimName = Show;
    public string hideAnimName = HideClip.Name;

    /// <summary>On its way out.</summary>
    public bool isHiding { get; private set; }

    /// <summary>Whose entry it is.</summary>
    public string? actorId { get; protected set; }

    public virtual void Showed() { }

    public virtual void Pooled()
    {
        arrival?.Cancel();
        leaving?.Stop();
        isHiding = false;
        fit();
    }

    /// <summary>Gives an entry its ways in and out.</summary>
    protected static AnimationPlayer Glide(SceneObject entry, bool hasButton)
    {
        entry.Add<LayoutElement>();
        entry.Add<SmoothPlace>();
        return entry.Add<AnimationPlayer>(player => player.Add(HideClip).Add(LiftClip)
            .Add(hasButton ? ShowButtonLate(ShowClip(1)) : ShowClip(0.25f)).Add(hasButton ? ShowButtonLate(DropClip(1)) : DropClip(0.25f)));
    }

    /// <summary>
    /// Makes the entry as wide as what is seen of it, and in the column of a wide window no narrower than a line. Its ways in
    /// and out follow the window as well.
    /// </summary>
    /// <param name="seen">What is seen, inside the container. Things that are handed over fly to the container's middle.</param>
    /// <param name="before">Room on its left.</param>
    protected void FitTo(RectTransform seen, float before, float leastInColumn = TasksPanel.Width)
    {
        fit = Fit;
        seen.Resized += Fit;
        SceneObject.Add<Arrangement>(line => line.Arrange = Fit);

        void Fit()
        {
            if (isHiding)
                return;
            var isWide = Screen.IsWide;
            var width = seen.Size.x + before;
            var size = new Vector2(isWide ? MathF.Max(width, leastInColumn) : width, Height);
            Rect.SizeDelta = size;
            container.Rect.AnchorMax = new Vector2(width / size.x, 1);
            showAnimName = isWide ? Show : Drop;
            hideAnimName = (isWide ? HideClip : LiftClip).Name;
        }
    }

    /// <param name="animate">Comes in after the time in which another one may be leaving; else it is there at once.</param>
    protected void Appear(bool animate)
    {
        arrival?.Cancel();
        isHiding = false;
        if (anim == null)
            return;
        anim.Pose(showAnimName, animate ? 0 : anim.LengthOf(showAnimName));
        SetThere(!animate);
        if (animate)
            arrival = Tween.DelayedCall(SceneObject, anim.LengthOf(hideAnimName), Enter);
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
        // Not on the entry itself: its routines end when the panel is hidden, and the entry would stay for ever.
        leaving = SceneAttachment.AttachCoroutine(WaitForEnd(onComplete));
    }

    private void Enter()
    {
        SetThere(true);
        anim!.Play(showAnimName);
    }

    /// <summary>An entry that is not there yet takes no room either.</summary>
    private void SetThere(bool isThere)
    {
        container.SetActive(isThere);
        SceneObject.Need<LayoutElement>().Ignore = !isThere;
    }

    private IEnumerator<Wait?> WaitForEnd(Action onComplete)
    {
        while (SceneObject.ActiveInHierarchy && anim!.IsPlaying(hideAnimName))
            yield return null;
        isHiding = false;
        onComplete();
    }
}
