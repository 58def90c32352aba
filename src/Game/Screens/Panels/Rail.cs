namespace Quorvel.Pinegrove;

/// <summary>
/// In a tall window counters and cards stand on this wooden rail above the board. It is always as high as it ever has to be, so nothing
/// of the board is hidden because a card comes.
/// </summary>
public sealed class Rail : Behaviour
{
    /// <summary>Where the first line begins, below the counters, and how far the next one is from it.</summary>
    public const float FirstLine = 134, NextLine = UIVillagerEntry.Height + 18;

    /// <summary>The room for cards and what hangs from them. Two lines of small ones can be read there.</summary>
    public const float RoomForCards = UIVillagerEntry.Height + 44;

    private const float Ledge = 29;
    private const float Shadow = 17;

    private Image wood = null!;

    /// <summary>How much of a tall window it takes from above.</summary>
    public static float Height => Screen.IsWide ? 0 : Edge;

    /// <summary>Where the cards begin. Away from home the way back and the track of the live event stand above them.</summary>
    internal static float CardsTop => FirstLine + (Contexts.sharedInstance.game.IsAway ? NextLine : 0);

    private static float Edge => CardsTop + RoomForCards + Ledge;

    public override void Build()
    {
        wood = SceneObject.Add<Image>(Frame.Rail.ApplyTo);
        Rect.AnchorMin = new Vector2(0, 1);
        Rect.AnchorMax = Vector2.One;
    }

    public void Settle()
    {
        wood.Enabled = !Screen.IsWide;
        // It reaches above the window, so that it may swing a little when it comes.
        Rect.OffsetMin = new Vector2(0, -Edge - Shadow);
        Rect.OffsetMax = new Vector2(0, 100);
    }
}
