namespace Quorvel.Pinegrove;

/// <summary>
/// The room that an entry leaves behind in the column of tasks. It closes when the hand rests: whoever is on the way to another card
/// finds it where it was.
/// </summary>
internal sealed class LeftRoom(RectTransform entry)
{
    /// <summary>Seconds without a touch or a move.</summary>
    private const float Stillness = 0.3f;

    private const float ClosingTime = 0.18f;

    private readonly Vector2 size = entry.SizeDelta;
    private readonly RestingHand hand = new();
    private float closing;

    /// <summary>Advances by a frame, and says whether the room is gone.</summary>
    public bool Close()
    {
        if (closing == 0)
        {
            hand.Watch();
            if (hand.Seconds < Stillness)
                return false;
        }
        closing += Time.DeltaTime / ClosingTime;
        // It ends at full speed, because the gap to the next card goes with the rest.
        var left = 1 - MathF.Min(closing * closing, 1);
        entry.SizeDelta = Screen.IsWide ? size with { y = size.y * left } : size with { x = size.x * left };
        return closing >= 1;
    }
}
