namespace Quorvel.Pinegrove;

/// <summary>
/// Where the cards of the task list stand: below one another beside the camp, or in lines on the rail of a tall window. First come
/// live events, then the villagers in the order in which they came to the camp, then small wishes. So everybody is found where they
/// were, and nobody moves because a neighbour leaves or wants something else.
/// </summary>
internal sealed class CardPlaces(UIMultiListController cards)
{
    /// <summary>On the rail; and between lines, where buttons and dots hang from the cards.</summary>
    public const float Gap = 8, LineGap = 20;

    /// <summary>On the rail many small cards are easier to read in two lines.</summary>
    private const int MostLines = 2;

    /// <summary>A card can be read in so much of its size, or of the width that it would like.</summary>
    private const float Readable = 0.7f;

    private (Vector2 Corner, Vector2 Room) area;

    /// <summary>How many had their places when all were placed, and how large their lines were.</summary>
    private int placed;
    private float lineSize;

    private IEnumerable<SceneObject> All => Enumerable.Range(0, cards.Length).Select(i => cards[i]);

    /// <summary>
    /// Looks after every frame whether all have their places, so nobody has to tell what has changed: a card has come, has another
    /// look or is seen again, or the room is another one. Where somebody has left, a gap stays until nobody can tap on the others, and so does
    /// a card that is too narrow.
    /// </summary>
    /// <param name="corner">The upper left corner of the first card.</param>
    /// <param name="room">How far they may reach from there.</param>
    public void Keep(Vector2 corner, Vector2 room)
    {
        var (isSettled, isTight) = (area == (corner, room), false);
        var inPlace = 0;
        for (var i = 0; i < cards.Length; i++)
        {
            if (!IsPresent(cards[i]))
                continue;
            inPlace++;
            // All are asked, as each of them learns behind whom it stands.
            isSettled &= cards[i].Need<CardPlace>().IsTaken || TryFollow(cards[i]);
            isTight |= cards[i].Rect.Size.x < WidthOf(cards[i]);
        }
        if (isSettled && (inPlace == placed && !isTight || UIManager.Instance!.IsBoardInSight))
            return;
        area = (corner, room);
        Settle(corner, room);
    }

    /// <summary>
    /// Places everybody anew, and makes them a little smaller when there are too many. Small wishes wait unseen before the others
    /// could not be read any more.
    /// </summary>
    private void Settle(Vector2 corner, Vector2 room)
    {
        var order = FindOrder();
        placed = order.Length;
        if (placed == 0)
            return;
        var (size, lines) = FindLines(order, room);
        while (size < Readable && placed > 1 && order[placed - 1].Get<UIVillagerEntry>() is { actorId: null })
            (size, lines) = FindLines(order[..--placed], room);
        foreach (var (i, card) in order.Index())
            card.Get<UIVillagerEntry>()?.SetRoom(i < placed);
        lineSize = size;
        var height = (UIVillagerEntry.Height + LineGap) * size;
        if (!Screen.IsWide)
            corner.y -= (room.y + LineGap * size - lines.Length * height) / 2;
        foreach (var (i, line) in lines.Index())
        {
            var place = corner - new Vector2(0, i * height);
            foreach (var card in line)
            {
                PutInLine(card, place);
                place.x += (WidthOf(card) + Gap) * size;
            }
        }
    }

    /// <summary>
    /// Whatever somebody wants or says next takes the place of the last card until all are placed anew, if it can be read there and
    /// nobody else has moved up meanwhile. It grows only where nobody has to move for it.
    /// </summary>
    private bool TryFollow(SceneObject card)
    {
        if (card.Get<UIVillagerEntry>() is not { actorId: { } villager } next
            || All.FirstOrDefault(other => other.Get<UIVillagerEntry>() is { isHiding: true } entry && entry.actorId == villager) is not { } former)
            return false;
        card.SiblingIndex = former.SiblingIndex + 1;
        var (width, size) = (former.Rect.Size.x, former.Transform.LocalScale.x);
        if (!IsFree(AreaOf(former, width)))
            return false;
        if (Screen.IsWide)
        {
            PutInLine(card, former.Rect.AnchoredPosition + new Vector2(0, (lineSize - size) * UIVillagerEntry.Height / 2));
            return true;
        }
        // The last one of a line may have more room.
        if (next.Width > width && former.Rect.AnchoredPosition.x + next.Width * size <= area.Corner.x + area.Room.x && IsFree(AreaOf(former, next.Width)))
            width = next.Width;
        if (width < next.Width * Readable)
            return false;
        Put(card, former.Rect.AnchoredPosition, width, size);
        return true;
    }

    private bool IsFree(Rect place) =>
        !All.Any(other => IsPresent(other) && other.Need<CardPlace>().IsTaken && AreaOf(other, other.Rect.Size.x).Overlaps(place));

    private static Rect AreaOf(SceneObject card, float width)
    {
        var size = new Vector2(width, card.Rect.Size.y) * card.Transform.LocalScale.x;
        return new(card.Rect.AnchoredPosition.x, card.Rect.AnchoredPosition.y - size.y, size.x, size.y);
    }

    /// <summary>A card that is wider than all the room is smaller as a whole, in the middle of its line.</summary>
    private void PutInLine(SceneObject card, Vector2 corner)
    {
        var size = card.Get<UIVillagerEntry>() is { } villager ? MathF.Min(lineSize, area.Room.x / villager.Width) : lineSize;
        Put(card, corner - new Vector2(0, (lineSize - size) * UIVillagerEntry.Height / 2), WidthOf(card), size);
    }

    private static void Put(SceneObject card, Vector2 corner, float width, float size)
    {
        card.Rect.PlaceAt(new Vector2(0, 1), new Vector2(width, UIVillagerEntry.Height), corner);
        card.Transform.LocalScale = new Vector3(size, size, 1);
        card.Need<CardPlace>().IsTaken = true;
    }

    private static (float Size, SceneObject[][] Lines) FindLines(SceneObject[] present, Vector2 room) => Screen.IsWide
        ? FindSize(present.Chunk(1), room with { x = float.PositiveInfinity })
        : Enumerable.Range(1, MostLines).Select(count => FindSize(present.Chunk((present.Length + count - 1) / count), room)).MaxBy(static way => way.Size);

    private static (float Size, SceneObject[][] Lines) FindSize(IEnumerable<SceneObject[]> cards, Vector2 room)
    {
        SceneObject[][] lines = [.. cards];
        var width = lines.Select(static line => line.Sum(static card => WidthOf(card) + Gap) - Gap).Max();
        var height = lines.Length * (UIVillagerEntry.Height + LineGap) - LineGap;
        return (MathF.Min(1, MathF.Min(room.x / width, room.y / height)), lines);
    }

    /// <summary>All cards in their order, also those that wait for room.</summary>
    private SceneObject[] FindOrder()
    {
        var villagers = FindVillagers();
        return [.. All.Where(static card => IsPresent(card) || card.Get<UIVillagerEntry>() is { HasRoom: false })
            .OrderBy(RankOf).ThenBy(static card => card.SiblingIndex)];

        int RankOf(SceneObject card) => card.Get<UIVillagerEntry>() switch
        {
            null => -1,
            { actorId: null } => int.MaxValue,
            { actorId: var villager } => villagers.IndexOf(villager),
        };
    }

    private static bool IsPresent(SceneObject card) => card.ActiveSelf && card.Get<UIVillagerEntry>() is not { isHiding: true };

    /// <summary>The story is written down in the order in which it is told.</summary>
    private static List<string?> FindVillagers() =>
        [.. ConfigManager.GetConfigEntities(ConfigMatcher.ConversationConfig).Select(static talk => talk.conversationConfig.actorId).Distinct()];

    private static float WidthOf(SceneObject card) => card.Get<UIVillagerEntry>()?.Width ?? UIGameEventEntry.Width;
}
