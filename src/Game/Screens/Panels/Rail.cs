namespace Quorvel.Pinegrove;

/// <summary>
/// In a tall window counters and cards stand on this wooden rail above the board, so that none of them covers a cell. The rail
/// ends a whole number of rows above the shelf, and grows when the cards need another line. The board moves with it, so it never
/// becomes shorter while the player stays on a stage, and grows only when nobody is about to touch anything.
/// </summary>
public sealed class Rail : Behaviour
{
    /// <summary>Where the cards begin, below the counters.</summary>
    public const float CardsTop = 134;

    private const float Ledge = 29;
    private const float Shadow = 17;
    private const float GrowTime = 0.4f;

    /// <summary>Seconds without a touch or a movement of the mouse after which the board may move.</summary>
    private const float Rest = 0.8f;

    /// <summary>Seconds in which the cards find their places on a new stage or in another window.</summary>
    private const float Arrival = 1;

    /// <summary>The height of a row of the board, in units of the window. In tall windows it is always the same.</summary>
    private static readonly float RowHeight = EntityService.TileSize * Screen.Reference.y / (2 * Constants.Camera.CAMERA_DEFAULT_SIZE * Constants.Game.ZOOM);

    private Image wood = null!;
    private RectTransform cards = null!;
    private Tween? growth;
    private float goal;
    private (int? Stage, Vector2 Window) visit;
    private double arrivedUntil;
    private double restedFrom;
    private Vector2 pointer;

    public static Rail? Instance { get; private set; }

    /// <summary>How much of the window it takes, in the window's units; nothing of a wide one.</summary>
    public float Height { get; private set; }

    /// <summary>How far it has grown beyond the height that one line of cards needs.</summary>
    public float Growth => Screen.IsWide ? 0 : Height - Fit(UIVillagerEntry.Height);

    private static float Scale => WideWindowScale.OfPanels;

    public static Rail Build(SceneObject parent)
    {
        var wood = Kit.Framed(parent, Frame.Rail, default, "Rail");
        wood.Rect.AnchorMin = new Vector2(0, 1);
        wood.Rect.AnchorMax = Vector2.One;
        return wood.SceneObject.Add<Rail>(rail => rail.wood = wood);
    }

    /// <summary>Carries these cards from now on.</summary>
    public void Carry(RectTransform list) => cards = list;

    /// <summary>Takes its place at once on a new stage or in another window; after a popup it is as high as before.</summary>
    public void Settle()
    {
        var here = (Contexts.sharedInstance.game.stageEntity?.CreationIndex, Screen.Size);
        if (here == visit)
            return;
        visit = here;
        arrivedUntil = Time.UnscaledNow + Arrival;
        growth?.Cancel();
        SetHeight(goal = FindHeight());
    }

    protected override void OnAwake() => Instance = this;

    protected override void OnEnabled() => Settle();

    protected override void OnDestroyed()
    {
        if (Instance == this)
            Instance = null;
    }

    protected override void OnFrame()
    {
        if (Input.Fingers.Count > 0 || Input.Pointer != pointer)
            restedFrom = Time.UnscaledNow + Rest;
        pointer = Input.Pointer;
        var height = FindHeight();
        var isArriving = Time.UnscaledNow < arrivedUntil;
        if (height == goal || !isArriving && (height < goal || Time.UnscaledNow < restedFrom))
            return;
        growth?.Cancel();
        goal = height;
        growth = Tween.Value(Height, goal, GrowTime, SetHeight, SceneObject).Ease(Easing.Functions.CubicEaseInOut);
    }

    private float FindHeight() => Screen.IsWide ? 0 : Fit(MathF.Max(cards.Size.y, UIVillagerEntry.Height));

    /// <summary>The least height for cards of that height that leaves whole rows free.</summary>
    private static float Fit(float cardsHeight)
    {
        var free = Screen.Height - SelectedObjectPanel.ShelfHeight * Scale;
        return free - MathF.Floor((free - (CardsTop + cardsHeight + Ledge) * Scale) / RowHeight) * RowHeight;
    }

    private void SetHeight(float height)
    {
        Height = height;
        wood.Enabled = height > 0;
        // It reaches above the window, so that it may swing a little when it comes.
        wood.Rect.OffsetMin = new Vector2(0, -height / Scale - Shadow);
        wood.Rect.OffsetMax = new Vector2(0, 100);
    }
}
