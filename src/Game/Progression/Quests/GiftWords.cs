using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>
/// Coins fly home by themselves, but a thing that hops onto the board makes one wonder where it comes from. So its giver says a
/// word in the card at the foot of the window.
/// </summary>
internal static class GiftWords
{
    /// <summary>Row of the save: which of its words each villager says next, so that none comes twice in a row after a restart either.</summary>
    private const string Next = "gift_words";

    public static void Say(ActorData giver)
    {
        if (giver.thanks.Length > 0)
            SelectedObjectPanel.Card?.Tell(new(giver.name, NextThanks(giver), Face: giver.sprite));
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
