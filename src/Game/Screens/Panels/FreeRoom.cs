namespace Quorvel.Pinegrove;

/// <summary>
/// Where the board is seen between the panels. What floats over it asks here for its place, so no counter, card or button lies over it.
/// </summary>
public static class FreeRoom
{
    private const float SideMargin = 12;

    /// <summary>A wide window has counters and buttons in its upper corners, and between them the board goes on.</summary>
    private static Rect[] Parts
    {
        get
        {
            if (!Screen.IsWide)
                return [Below(Rail.Height)];
            var (room, scale) = (Below(TopButtonsPanel.LowerEnd), WideWindowScale.OfPanels);
            // Away from home the track of the live event stands there.
            return Contexts.sharedInstance.game.IsAway ? [room] : [room, Rect.FromMinMax(
                new Vector2(CurrencyPanel.LeftEnd * scale, room.Y), Screen.Size - new Vector2(CurrencyPanel.RightEnd * scale, 0))];
        }
    }

    /// <summary>Moves an area of the screen until it is free.</summary>
    /// <param name="wishes">The one that stays nearest to its place is taken, and the first of equals.</param>
    public static Rect Find(params Rect[] wishes) => Find(wishes, Parts);

    /// <summary>The same for what lies over all panels.</summary>
    public static Rect FindInWindow(params Rect[] wishes) => Find(wishes, [new Rect(0, 0, Screen.Width, Screen.Height)]);

    /// <summary>What the shelf and the cards beside the board leave.</summary>
    /// <param name="top">How much is taken from above.</param>
    internal static Rect Below(float top) => Rect.FromMinMax(
        new Vector2(Screen.IsWide ? TasksPanel.WidthOfColumn : 0, Shelf.Height * WideWindowScale.OfPanels),
        Screen.Size - new Vector2(0, top * WideWindowScale.OfPanels));

    private static Rect Find(Rect[] wishes, Rect[] rooms) => (
        from wish in wishes
        from room in rooms
        let free = room.Size - wish.Size - new Vector2(2 * SideMargin, 0)
        let most = Vector2.Max(Vector2.Zero, free) / 2
        let place = Vector2.Max(room.Center - most, Vector2.Min(wish.Center, room.Center + most))
        let way = place - wish.Center
        // Sideways words can go far and still stand above or below their thing.
        orderby MathF.Abs(way.y) + MathF.Max(0, MathF.Abs(way.x) - wish.Width / 2) + MathF.Max(0, -free.x)
        select Rect.FromCenter(place, wish.Size)).First();
}
