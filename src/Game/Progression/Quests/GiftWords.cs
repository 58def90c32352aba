using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>
/// Coins fly home by themselves, but a thing that hops onto the board makes one wonder where it comes from. So its giver says a
/// word where it lands.
/// </summary>
internal static class GiftWords
{
    /// <summary>Row of the save: which of its words each villager says next, so that none comes twice in a row after a restart either.</summary>
    private const string Next = "gift_words";

    /// <param name="landing">The middle of the gift's cell. The words stay off it.</param>
    public static void Say(ActorData giver, Vector2 landing)
    {
        if (giver.thanks.Length == 0)
            return;
        FloatingTextManager.Instance.Create(new()
        {
            text = $"{giver.name}: \"{NextThanks(giver)}\"",
            worldPosition = landing,
            // Behind the rail it cannot be seen, and words over the cards there would hide who speaks.
            roomAbove = CurrencyPanel.HeightWithNews,
            isUnasked = true,
            duration = AnswerText.NewsTime,
            resource = AnswerText.Path,
        });
    }

    private static string NextThanks(ActorData giver)
    {
        var save = GameServices.Data.DB;
        var next = save.Get<Dictionary<string, int>>(Next, [])!;
        var line = next.GetValueOrDefault(giver.id) % giver.thanks.Length;
        next[giver.id] = line + 1;
        save.Set(Next, QVJson.Serialize(next), flush: false);
        return giver.thanks[line];
    }
}
