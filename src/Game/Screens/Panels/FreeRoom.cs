namespace Quorvel.Pinegrove;

/// <summary>
/// Where the board is seen between the panels. What floats over it asks here for its place, so no counter, card or button lies over it.
/// </summary>
public static class FreeRoom
{
    private const float SideMargin = 12;

    private static readonly List<Graphic> Hits = [];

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

    /// <summary>Where the board is seen, but for what the cards and buttons in it cover.</summary>
    internal static Rect Sight => Rect.FromMinMax(new Vector2(0, Below(0).Y), Below(Rail.Height).Max);

    /// <summary>Whether a card or a button of a wide window covers the board there. A popup may lie over both.</summary>
    internal static bool IsCovered(Vector2 screenPoint)
    {
        if (!Screen.IsWide || !Sight.Contains(screenPoint))
            return false;
        ScreenRay.Cast(screenPoint, Hits);
        return Hits.Exists(static hit => hit.SceneObject.GetInParents<IPanel>() != null);
    }

    /// <summary>Moves an area of the screen until it is free.</summary>
    /// <param name="wishes">The one that stays nearest to its place is taken, and the first of equals.</param>
    public static Rect Find(params Rect[] wishes) => Find(wishes, Parts);

    /// <summary>
    /// The same for what moves with the view, and so asks in each frame. The corners of a wide window are as if cut off aslant: it glides past
    /// them and never jumps.
    /// </summary>
    public static Rect Follow(Rect area)
    {
        if (!Screen.IsWide)
            return Move(area, Below(Rail.Height));
        var scale = WideWindowScale.OfPanels;
        var fromCorner = Contexts.sharedInstance.game.IsAway ? 0
            : MathF.Min(area.X / scale - CurrencyPanel.LeftEnd, (Screen.Width - area.XMax) / scale - CurrencyPanel.RightEnd);
        return Move(area, Below(TopButtonsPanel.LowerEnd - Math.Clamp(fromCorner, 0, TopButtonsPanel.LowerEnd)));
    }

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
        let place = Move(wish, room)
        let way = place.Center - wish.Center
        // Sideways words can go far and still stand above or below their thing.
        orderby MathF.Abs(way.y) + MathF.Max(0, MathF.Abs(way.x) - wish.Width / 2) + MathF.Max(0, wish.Width + 2 * SideMargin - room.Width)
        select place).First();

    private static Rect Move(Rect area, Rect room)
    {
        var most = Vector2.Max(Vector2.Zero, room.Size - area.Size - new Vector2(2 * SideMargin, 0)) / 2;
        return Rect.FromCenter(Vector2.Max(room.Center - most, Vector2.Min(area.Center, room.Center + most)), area.Size);
    }
}
