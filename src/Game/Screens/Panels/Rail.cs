namespace Quorvel.Pinegrove;

/// <summary>
/// In a tall window counters and cards stand on this wooden rail above the board, so that none of them covers a cell. It ends a
/// whole number of rows above the shelf. Its height depends on the window, the stage and how near the view is, so that no cell ever
/// moves because a card comes or goes.
/// </summary>
public sealed class Rail : Behaviour
{
    /// <summary>Where the first line begins, below the counters, and how far the next one is from it.</summary>
    public const float FirstLine = 134, NextLine = UIVillagerEntry.Height + 18;

    private const float Ledge = 29;
    private const float Shadow = 17;

    /// <summary>The captions of the round buttons hang so far below the cards. Where there is room for whole rows, they get theirs.</summary>
    private const float Captions = 24;

    private Image wood = null!;
    private float settledHeight;

    /// <summary>How much of the window it takes, in the window's units; nothing of a wide one.</summary>
    public static float Height => Screen.IsWide ? 0 : Fit(CardsTop);

    /// <summary>How far it reaches beyond the height that one line needs.</summary>
    public static float Growth => Screen.IsWide ? 0 : Height - Fit(FirstLine);

    /// <summary>Where the line of the cards begins. Away from home the way back and the track of the live event stand above it.</summary>
    internal static float CardsTop => FirstLine + (IsAway ? NextLine : 0);

    /// <summary>How much of the height the cards may take, with what hangs from them.</summary>
    internal static float RoomForCards => Height / Scale - CardsTop - Ledge;

    /// <summary>Between the shelf and a rail that is no higher than what stands on it.</summary>
    internal static float FreeHeight => FreeBelow(CardsTop) - Captions * Scale;

    internal static bool IsAway => Contexts.sharedInstance.game is { hasStage: true, stage.id: not Constants.Game.CAMP_STAGE };

    /// <summary>The height of a row of the board, in units of the window.</summary>
    private static float RowHeight => EntityService.TileSize * Screen.Reference.y / (2 * CameraSize * Constants.Game.ZOOM);

    private static float CameraSize => Contexts.sharedInstance.game.cameraEntity?.orthographic.size ?? Constants.Camera.CAMERA_DEFAULT_SIZE;

    private static float Scale => WideWindowScale.OfPanels;

    /// <summary>Hears when it has taken another height.</summary>
    public Action Settled { get; set; } = static () => { };

    public static Rail Build(SceneObject parent)
    {
        var wood = Kit.Framed(parent, Frame.Rail, default, "Rail");
        wood.Rect.AnchorMin = new Vector2(0, 1);
        wood.Rect.AnchorMax = Vector2.One;
        return wood.SceneObject.Add<Rail>(rail => rail.wood = wood);
    }

    public void Settle()
    {
        settledHeight = Height;
        wood.Enabled = !Screen.IsWide;
        // It reaches above the window, so that it may swing a little when it comes.
        wood.Rect.OffsetMin = new Vector2(0, -Height / Scale - Shadow);
        wood.Rect.OffsetMax = new Vector2(0, 100);
        Settled();
    }

    protected override void OnFrame()
    {
        if (Height != settledHeight)
            Settle();
    }

    /// <summary>The least height for a line of cards there that leaves whole rows free.</summary>
    private static float Fit(float cardsTop) =>
        Screen.Height - SelectedObjectPanel.ShelfHeight * Scale - MathF.Floor(FreeBelow(cardsTop) / RowHeight) * RowHeight;

    private static float FreeBelow(float cardsTop) => Screen.Height - (SelectedObjectPanel.ShelfHeight + cardsTop + UIVillagerEntry.Height + Ledge) * Scale;
}
