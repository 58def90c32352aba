namespace Quorvel.Pinegrove;

/// <summary>
/// The room of an entry in the column of tasks, which takes another size when the hand rests: whoever is on the way to another card
/// finds it where it was.
/// </summary>
/// <param name="before">Its size until then.</param>
internal sealed class CardRoom(RectTransform entry, Vector2 before)
{
    /// <summary>Seconds without a touch or a move.</summary>
    internal const float Stillness = 0.3f;

    private const float ChangeTime = 0.18f;

    private readonly RestingHand hand = new();
    private float change;

    /// <summary>Advances by a frame, and says whether the room has that size.</summary>
    public bool Become(Vector2 size)
    {
        if (change == 0)
        {
            hand.Watch();
            if (hand.Seconds < Stillness)
                return false;
        }
        change += Time.DeltaTime / ChangeTime;
        // It ends at full speed, because the gap to the next card goes with the rest.
        entry.SizeDelta = Vector2.Lerp(before, size, change * change);
        return change >= 1;
    }

    /// <summary>Closes the room, in the same way.</summary>
    public bool Close() => Become(Screen.IsWide ? before with { y = 0 } : before with { x = 0 });
}
