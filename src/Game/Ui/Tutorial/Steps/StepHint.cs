namespace Quorvel.Pinegrove;

/// <summary>
/// Keeps a step's text, pointer and shade at what they speak of, wherever that goes. While it is not to be seen, or a popup
/// lies over it, the hint is not there either. Whoever does something else is left alone until they pause.
/// </summary>
public sealed class StepHint : Behaviour
{
    /// <summary>Between the thing and the edge of its hole in the shade.</summary>
    private const float HoleMargin = 16;

    /// <summary>So much of the villager looks over the card.</summary>
    private const float SpeakerHeight = 150;

    private const float EdgeMargin = 24;
    private const float Margin = 60;

    /// <summary>Seconds without a touch after which the hint returns.</summary>
    private const float Patience = 3;

    /// <summary>Seconds before a hint returns whose thing was away, or behind a popup.</summary>
    private const float Pause = 0.35f;

    /// <summary>Seconds that it takes to see a hint and to read it.</summary>
    private const float ReadingTime = 3;

    /// <summary>Seconds after which a remark also leaves who does nothing: it covers a part of the board.</summary>
    private const float LongestRemark = 6;

    /// <summary>Opacity per second.</summary>
    private const float FadeSpeed = 8;

    /// <summary>Seconds for which the hand has to rest before a hint comes that can wait.</summary>
    private const float Stillness = 1;

    /// <summary>Seconds after which nobody looks for the thing any more. Other hints wait as long.</summary>
    private const float LongestSearch = 15;

    /// <summary>Seconds in which mist lifts and what lay under it is seen. That is worth more than any hint.</summary>
    private const float TimeToLook = 2.2f;

    private CanvasGroup group = null!;
    private bool isThere;
    private double quietUntil;
    private float seenFor;

    /// <summary>For how long the thing was not in sight, though nothing lay over the board.</summary>
    private float missedFor;

    /// <summary>When the hand began to rest.</summary>
    private double calmSince;

    public HintTarget target = null!;

    /// <summary>Where the target is to be dragged.</summary>
    public HintTarget? goal;

    /// <summary>What stands in the light together with the target; usually nothing.</summary>
    public HintTarget? surroundings;

    /// <summary>The popup that the step belongs to; usually none.</summary>
    public string? popup;

    /// <summary>The text, and the villager who looks over its upper edge.</summary>
    public RectTransform card = null!;
    public RectTransform speaker = null!;

    /// <summary>For a speaker who speaks of himself: what a tap on him or on his words does.</summary>
    public Action? onSpeakerTapped;

    /// <summary>The text stands beside the thing, not at its usual place below the board.</summary>
    public bool isCardNear;

    /// <summary>Asks for nothing, and does not come back once it has been read.</summary>
    public bool isRemark;

    /// <summary>The game goes on without it, so it first comes when the hand rests.</summary>
    public bool canWait;

    /// <summary>Stands at the target with its own middle.</summary>
    public HintPointer pointer = null!;

    public ShadeMaskController? shade;

    public bool IsRead => seenFor >= ReadingTime;

    public bool IsShown => isThere && Time.UnscaledNow >= quietUntil && (!canWait || seenFor > 0 || Time.UnscaledNow >= calmSince + Stillness);

    protected override void OnAwake()
    {
        group = SceneObject.Need<CanvasGroup>();
        calmSince = Time.UnscaledNow;
    }

    protected override void OnEnabled() => TutorialEvents.OnTilePurchased.AddListener(OnMistLifts);

    protected override void OnDisabled() => TutorialEvents.OnTilePurchased.RemoveListener(OnMistLifts);

    protected override void OnLateFrame()
    {
        if (Input.Fingers.Count > 0)
            calmSince = Time.UnscaledNow;
        Place();
        // One that nobody has seen comes again, unless there is nothing to point at.
        missedFor += !isThere && IsFree(popup) ? Time.UnscaledDeltaTime : 0;
        if (canWait && (IsRead || missedFor >= LongestSearch))
            AppServices.Tutorial.SetGroupCompleted(AppServices.Tutorial.CurrentGroupNode!.id);
        group.BlocksRaycasts = IsShown;
        if (isRemark && (IsRead && !IsShown || seenFor >= LongestRemark))
            quietUntil = double.PositiveInfinity;
    }

    private static bool IsFree(string? popup) => UIManager.Instance is { SceneObject.ActiveInHierarchy: true, SplashScreen.IsGone: true } screens
        && (popup == null ? screens.IsBoardInSight : screens.IsOpen(popup));

    private void Place()
    {
        var from = IsFree(popup) ? target() : null;
        var to = from != null && goal != null ? goal() : from;
        if (from is not { } start || to is not { } end || !IsInSight(start) || !IsInSight(end))
        {
            // What the player has just done may end the step, and then nothing flashes up again.
            if (seenFor > 0 || !IsFree(popup))
                quietUntil = Math.Max(quietUntil, Time.UnscaledNow + Pause);
            isThere = false;
            Fade();
            return;
        }
        // A touch that has just closed a popup does not count.
        if (isThere && IsTouchedBeside(start, end))
            quietUntil = Time.UnscaledNow + Patience;
        isThere = true;
        seenFor += IsShown ? Time.UnscaledDeltaTime : 0;
        Fade();
        var (here, there) = (ToLocal(start), ToLocal(end));
        var all = here.Union(there);
        if (shade != null)
            Cover(shade, (surroundings?.Invoke() is { } around ? all.Union(ToLocal(around)) : all).Grow(HoleMargin));
        var busy = pointer.Point(here, there);
        PlaceCard(all.Union(busy));
    }

    private void OnMistLifts(string type, IReadOnlyDictionary<string, object?>? payload) => quietUntil = Math.Max(quietUntil, Time.UnscaledNow + TimeToLook);

    private void Fade() => group.Alpha += (IsShown ? FadeSpeed : -FadeSpeed) * Time.UnscaledDeltaTime;

    private static bool IsTouchedBeside(Rect start, Rect end)
    {
        foreach (var finger in Input.Fingers)
        {
            if (finger.Phase == FingerPhase.Up && !start.Contains(finger.StartPosition) && !end.Contains(finger.StartPosition))
                return true;
        }
        return false;
    }

    private static bool IsInSight(Rect area) => new Rect(0, 0, Screen.Width, Screen.Height).Contains(area.Center);

    private static void Cover(ShadeMaskController shade, Rect hole)
    {
        if (shade.Rect.SizeDelta == hole.Size && shade.Rect.AnchoredPosition == hole.Center)
            return;
        shade.Rect.SizeDelta = hole.Size;
        shade.Rect.AnchoredPosition = hole.Center;
        shade.UpdateMask();
    }

    /// <summary>The first of the places that leaves free what the step speaks of.</summary>
    private void PlaceCard(Rect busy)
    {
        var (room, size) = (Rect.Rect, card.Size);
        // Above what is said of the selected thing: on the high shelf of a tall window, and in the corners of a wide one beside the board.
        var low = room.Y + SelectedObjectPanel.LowShelfHeight + (Screen.IsWide ? EdgeMargin : -EdgeMargin) + size.y / 2;
        var aside = (room.Width - size.x) / 2 - EdgeMargin;
        var besideThing = Math.Clamp(busy.Center.x, -aside, aside);
        var free = MathF.Min(busy.Y - Margin, room.YMax - MathF.Max(CurrencyPanel.Height, Rail.Height / WideWindowScale.OfPanels));
        Vector2 below = new(besideThing, free - SpeakerHeight - size.y / 2), above = new(besideThing, busy.YMax + Margin + size.y / 2);
        // Where the arrow comes from the side it shows one of a column, and the text must not hide the others.
        var inward = busy.Center.x < 0 ? 1 : -1;
        var besideArrow = busy.Center.x + inward * (busy.Width + size.x + Margin) / 2;
        var besideTasks = room.X + TasksPanel.Width + (size.x + Margin) / 2;
        Vector2 beside = new(inward > 0 ? MathF.Max(besideArrow, besideTasks) : besideArrow, MathF.Min(busy.Center.y, room.YMax - CurrencyPanel.Height - SpeakerHeight - size.y / 2));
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
