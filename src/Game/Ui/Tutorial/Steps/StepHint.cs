namespace Quorvel.Pinegrove;

/// <summary>
/// Keeps a step's text, pointer and shade at what they speak of, wherever that goes. It comes when the hand rests, and whoever
/// does something else is left alone until they pause.
/// </summary>
public sealed class StepHint : Behaviour
{
    /// <summary>Between the thing and the edge of its hole in the shade.</summary>
    private const float HoleMargin = 16;

    /// <summary>So much of the villager looks over the card.</summary>
    private const float SpeakerHeight = 150;

    private const float EdgeMargin = 24;
    private const float Margin = 60;

    /// <summary>Opacity per second.</summary>
    private const float FadeSpeed = 8;

    /// <summary>Seconds for which the hand has to rest before the hint comes, and before it comes back.</summary>
    private const float Rest = 1, Patience = 3;

    /// <summary>Seconds that it takes to read a hint, and after which one that was read no longer covers the board.</summary>
    private const float ReadingTime = 3, LongestStay = 10;

    /// <summary>Seconds of a resting hand for which it looks for the thing while all other hints wait.</summary>
    private const float LongestSearch = 5;

    private CanvasGroup group = null!;
    private bool isThere;

    /// <summary>The board has been in sight since the step began.</summary>
    private bool hadBoard;

    /// <summary>Where the target and the goal are on the screen.</summary>
    private Rect start, end;
    private Vector2 shadedRoom;
    private double quietUntil;
    private float seenFor;
    private float missedFor;

    public HintTarget target = null!;

    /// <summary>Where the target is to be dragged.</summary>
    public HintTarget? goal;

    /// <summary>What stands in the light together with the target; usually nothing.</summary>
    public HintTarget? surroundings;

    /// <summary>The text, and the villager who looks over its upper edge.</summary>
    public RectTransform card = null!;
    public RectTransform speaker = null!;

    /// <summary>The text stands beside the thing, not at its usual place below the board.</summary>
    public bool isCardNear;

    /// <summary>The game goes on without it, so its group is done once it has been read. Others come back until they are followed.</summary>
    public bool isRemark;

    /// <summary>For what no trigger hears of: whether the player has done it.</summary>
    public Func<bool> isDone = static () => false;

    /// <summary>The hint comes whenever it finds something, and no step ends with it.</summary>
    public bool isLasting;

    /// <summary>Hints that speak while this one finds nothing to point at.</summary>
    public readonly List<StepHint> others = [];

    /// <summary>Stands at the target with its own middle.</summary>
    public HintPointer pointer = null!;

    public ShadeMaskController? shade;

    /// <summary>This hint finds something to point at, or one of the others does.</summary>
    public bool IsThere => isThere || others.Exists(static other => other.isThere);

    public bool IsShown => isThere && Time.UnscaledNow >= quietUntil;

    protected override void OnAwake()
    {
        group = SceneObject.Need<CanvasGroup>();
        quietUntil = Time.UnscaledNow + Rest;
    }

    protected override void OnLateFrame()
    {
        if (!this.Exists())
            return; // the step has ended in this frame
        var isBoardFree = UIManager.Instance is { SceneObject.ActiveInHierarchy: true, SplashScreen.IsGone: true, IsBoardInSight: true };
        isThere = isBoardFree && !LiftingMist.IsSeen && Place();
        if (IsDisturbed())
            quietUntil = Time.UnscaledNow + (seenFor > 0 || isLasting ? Patience : Rest);
        group.BlocksRaycasts = IsShown;
        group.Alpha += (IsShown ? FadeSpeed : -FadeSpeed) * Time.UnscaledDeltaTime;
        if (isLasting)
            return;
        seenFor += IsShown ? Time.UnscaledDeltaTime : 0;
        if (!isBoardFree || IsThere)
            missedFor = 0;
        else if (Input.Fingers.Count == 0)
            missedFor += Time.UnscaledDeltaTime;
        var isRead = isRemark && seenFor >= ReadingTime;
        // Behind a popup something else may wait that is worth to be shown.
        var isOvertaken = isRemark && hadBoard && !isBoardFree;
        hadBoard |= isBoardFree;
        if (isDone() || isRead && (isOvertaken || !IsShown || seenFor >= LongestStay))
            Finish();
        else if (isOvertaken || missedFor >= LongestSearch)
            GiveUp();
    }

    private static void Finish()
    {
        var tutorial = AppServices.Tutorial;
        var group = tutorial.CurrentGroupNode!.id;
        tutorial.SetGroupCompleted(group);
        tutorial.RemoveGraph(group);
    }

    /// <summary>
    /// What nobody has read does not count: its group waits anew, like all others. No clock brings it back without anything to show, or it would
    /// only search again, and keep the word from them.
    /// </summary>
    private void GiveUp()
    {
        AppServices.Tutorial.CurrentStepNode!.IsFound = IsFound;
        AppServices.Tutorial.SetCurrentStep(null, null, null);
    }

    private bool IsFound() => IsInSight(target()) && (goal == null || IsInSight(goal())) || others.Exists(static other => other.IsFound());

    /// <summary>Nothing begins while a finger is down, and nothing stays for one that has done something else.</summary>
    private bool IsDisturbed()
    {
        foreach (var finger in Input.Fingers)
        {
            if (!IsShown || finger.Phase == FingerPhase.Up && !start.Contains(finger.StartPosition) && !end.Contains(finger.StartPosition))
                return true;
        }
        return false;
    }

    /// <summary>Puts everything at its place; false when there is nothing to point at.</summary>
    private bool Place()
    {
        var from = target();
        var to = goal == null ? from : goal();
        if (!IsInSight(from) || !IsInSight(to))
            return false;
        (start, end) = (from!.Value, to!.Value);
        var (here, there) = (ToLocal(start), ToLocal(end));
        var all = here.Union(there);
        if (shade != null)
            Cover(shade, (surroundings?.Invoke() is { } around ? all.Union(ToLocal(around)) : all).Grow(HoleMargin));
        PlaceCard(all.Union(pointer.Point(here, there)));
        return true;
    }

    private static bool IsInSight(Rect? area) => area is { } found && new Rect(0, 0, Screen.Width, Screen.Height).Contains(found.Center);

    private void Cover(ShadeMaskController shade, Rect hole)
    {
        if (shade.Rect.SizeDelta == hole.Size && shade.Rect.AnchoredPosition == hole.Center && shadedRoom == Rect.Size)
            return;
        shadedRoom = Rect.Size;
        shade.Rect.SizeDelta = hole.Size;
        shade.Rect.AnchoredPosition = hole.Center;
        shade.UpdateMask();
    }

    /// <summary>The first of the places that leaves free what the step speaks of.</summary>
    private void PlaceCard(Rect busy)
    {
        var (room, size) = (Rect.Rect, card.Size);
        // Above what is said of the selected thing: on the high shelf of a tall window, and in the corners of a wide one beside the board.
        var low = room.Y + Shelf.LowHeight + (Screen.IsWide ? EdgeMargin : -EdgeMargin) + size.y / 2;
        var aside = (room.Width - size.x) / 2 - EdgeMargin;
        var besideThing = Math.Clamp(busy.Center.x, -aside, aside);
        var free = MathF.Min(busy.Y - Margin, room.YMax - MathF.Max(CurrencyPanel.Height, Rail.Height));
        Vector2 below = new(besideThing, free - SpeakerHeight - size.y / 2), above = new(besideThing, busy.YMax + Margin + size.y / 2);
        // Where the arrow comes from the side it shows one of a column, and the text must not hide the others.
        var inward = busy.Center.x < 0 ? 1 : -1;
        var besideArrow = busy.Center.x + inward * (busy.Width + size.x + Margin) / 2;
        var besideTasks = room.X + TasksPanel.Width + (size.x + Margin) / 2;
        Vector2 beside = new(
            inward > 0 ? MathF.Max(besideArrow, besideTasks) : besideArrow,
            MathF.Min(busy.Center.y, room.YMax - CurrencyPanel.Height - SpeakerHeight - size.y / 2));
        ReadOnlySpan<Vector2> places = isCardNear
            ? Screen.IsWide && pointer is HintArrow { IsSideways: true } ? [beside, below, above] : [below, above, new(0, low)]
            : Screen.IsWide ? [new(-aside, low), new(aside, low), new(0, low), above, below]
            : [new(0, low), above, below];
        var place = places[^1];
        foreach (var candidate in places)
        {
            var area = Hollowmarch.Engine.Rect.FromCenter(candidate, size);
            if (area.Overlaps(busy) || area.Y < low - size.y / 2 || area.YMax + SpeakerHeight > room.YMax)
                continue;
            place = candidate;
            break;
        }
        card.AnchoredPosition = place;
        // On the side away from the pointer.
        var side = (size.x / 2 - 36 - speaker.Size.x / 2) * (busy.Center.x > place.x ? -1 : 1);
        speaker.AnchoredPosition = place + new Vector2(side, size.y / 2 + SpeakerHeight - speaker.Size.y / 2);
    }

    private Rect ToLocal(Rect screen) => Hollowmarch.Engine.Rect.FromMinMax(Rect.ScreenToLocal(screen.Min), Rect.ScreenToLocal(screen.Max));
}
