using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>
/// What a villager wants, in the column of tasks. It glides in and out again, and its successor waits until the place is free.
/// </summary>
public abstract class UIVillagerEntry : Behaviour, UIMultiListController.IUIListElement
{
    /// <summary>The height of a line.</summary>
    public const float Height = 152;

    private static readonly AnimationClip ShowClip = new AnimationClip("Show", 0.25f)
        .MoveX("Container", (0, -520), (0.18f, 12), (0.25f, 0)).MoveY("Container", (0, 0));
    private static readonly AnimationClip HideClip = new AnimationClip("Hide", 0.22f)
        .MoveX("Container", (0, 0), (0.06f, 12), (0.22f, -520)).MoveY("Container", (0, 0));

    /// <summary>On the rail one would cross its neighbours, so it comes from above.</summary>
    private static readonly AnimationClip DropClip = new AnimationClip("Drop", 0.25f)
        .MoveY("Container", (0, 460), (0.18f, -10), (0.25f, 0)).MoveX("Container", (0, 0));
    private static readonly AnimationClip LiftClip = new AnimationClip("Lift", 0.22f)
        .MoveY("Container", (0, 0), (0.06f, -10), (0.22f, 460)).MoveX("Container", (0, 0));

    /// <summary>
    /// Clips of an entry whose villager can stay for the next one: what was wanted goes, what is new comes. Between the two the villager is
    /// seen in the same place.
    /// </summary>
    protected const string Yielding = "Yield", Renewing = "Renew";

    /// <summary>So far a villager has only drawn breath to leave.</summary>
    private const float Hesitation = 12.5f;

    private Tween? arrival;
    private Routine? leaving;
    private Action fit = static () => { };

    /// <summary>Whose room it takes when it comes in.</summary>
    private UIVillagerEntry? former;

    /// <summary>Somebody is about to take its room.</summary>
    private bool isFollowed;

    /// <summary>The size that it needs.</summary>
    private Vector2 size;

    /// <summary>What it has taken over from another one, until it fits.</summary>
    private CardRoom? room;

    /// <summary>All that is seen.</summary>
    public SceneObject container = null!;

    /// <summary>None for an entry that only comes and goes with its list.</summary>
    public AnimationPlayer? anim;
    public string showAnimName = ShowClip.Name;
    public string hideAnimName = HideClip.Name;

    /// <summary>On its way out.</summary>
    public bool isHiding { get; private set; }

    /// <summary>Its room is there for somebody else.</summary>
    public bool LeavesRoom => isHiding && !isFollowed;

    /// <summary>Whose entry it is.</summary>
    public string? actorId { get; protected set; }

    public virtual void Showed() { }

    public virtual void Pooled()
    {
        arrival?.Cancel();
        leaving?.Stop();
        isHiding = isFollowed = false;
        former?.isFollowed = false;
        former = null;
        room = null;
        fit();
    }

    /// <summary>Comes in where the villager's last entry is leaving, whose room stays open until then. Who has not yet gone stays.</summary>
    public void Follow(UIVillagerEntry entry)
    {
        SceneObject.SiblingIndex = entry.SceneObject.SiblingIndex + 1;
        former = entry;
        entry.isFollowed = true;
        if (entry.container.Rect.AnchoredPosition.Length() > Hesitation || entry.anim?.Play(Yielding) != true)
            return;
        var time = entry.anim.LengthOf(Yielding);
        entry.YieldTo(this, time);
        arrival?.Cancel();
        arrival = Tween.DelayedCall(SceneObject, time, () => Enter(Renewing));
    }

    /// <summary>Becomes like the entry that takes its place.</summary>
    protected virtual void YieldTo(UIVillagerEntry next, float seconds) { }

    /// <summary>Gives an entry its ways in and out.</summary>
    /// <param name="changes">What it does when its villager stays.</param>
    protected static AnimationPlayer Glide(SceneObject entry, params ReadOnlySpan<AnimationClip> changes)
    {
        entry.Add<LayoutElement>();
        entry.Add<SmoothPlace>();
        entry.Add<Settling>(static settling => settling.rest = 0.5f); // when others go it moves up, maybe below the finger
        var player = entry.Add<AnimationPlayer>(static player => player.Add(ShowClip).Add(HideClip).Add(DropClip).Add(LiftClip));
        foreach (var change in changes)
            player.Add(change);
        return player;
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
            size = new Vector2(isWide ? MathF.Max(width, leastInColumn) : width, Height);
            if (room == null)
                Rect.SizeDelta = size;
            container.Rect.AnchorMax = new Vector2(width / size.x, 1);
            showAnimName = (isWide ? ShowClip : DropClip).Name;
            hideAnimName = (isWide ? HideClip : LiftClip).Name;
        }
    }

    protected override void OnFrame()
    {
        if (room?.Become(size) == true)
            room = null;
    }

    /// <param name="animate">Comes in after the time in which another one may be leaving; else it is there at once.</param>
    protected void Appear(bool animate)
    {
        arrival?.Cancel();
        isHiding = false;
        if (anim == null)
            return;
        anim.Pose(Renewing, anim.LengthOf(Renewing));
        anim.Pose(showAnimName, animate ? 0 : anim.LengthOf(showAnimName));
        SetThere(!animate);
        if (animate)
            arrival = Tween.DelayedCall(SceneObject, anim.LengthOf(hideAnimName), () => Enter(showAnimName));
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
        room = null;
        // Not on the entry itself: its routines end when the panel is hidden, and the entry would stay for ever.
        leaving = SceneAttachment.AttachCoroutine(WaitForEnd(onComplete));
    }

    private void Enter(string clip)
    {
        SetThere(true);
        if (former is { isFollowed: true })
        {
            // The others make way when the hand rests; until then it may lie partly below the next one.
            room = new CardRoom(Rect, former.Rect.SizeDelta);
            Rect.SizeDelta = former.Rect.SizeDelta;
            former.SetThere(false);
        }
        former = null;
        anim!.Play(clip);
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
        var leftRoom = new CardRoom(Rect, Rect.SizeDelta);
        while (SceneObject.ActiveInHierarchy && container.ActiveSelf && (isFollowed || !leftRoom.Close()))
            yield return null;
        isHiding = false;
        onComplete();
    }
}
