namespace Quorvel.Pinegrove;

/// <summary>
/// Whoever taps one thing again and again goes on for a moment after it has run out. Such a tap gets a word in place of a
/// window, which would open under the finger with a price on it.
/// </summary>
public static class TapStreak
{
    /// <summary>Seconds without a tap that end the streak: a find hops for a while and is looked at before the next tap.</summary>
    private const double Pause = 2;

    private static GameEntity? tapped;
    private static double end;

    public static void Continue(GameEntity thing) => (tapped, end) = (thing, Time.UnscaledNow + Pause);

    /// <summary>Says why nothing comes any more if the tap belongs to the streak.</summary>
    public static bool Answers(GameEntity thing, string why, bool isBesideThing = true)
    {
        if (thing != tapped || Time.UnscaledNow >= end)
            return false;
        Continue(thing);
        if (isBesideThing)
            AnswerText.Say(why, thing.position.value);
        else
            AnswerText.Say(why);
        return true;
    }
}
