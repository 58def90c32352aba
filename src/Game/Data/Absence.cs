namespace Quorvel.Pinegrove;

/// <summary>
/// The time since a save, in which nobody was there. All of it counts once: a game that pauses again before it can save adds
/// only what is new.
/// </summary>
internal sealed class Absence
{
    private (DateTime Written, DateTime CountedTo)? counted;

    /// <summary>The seconds that have not been counted yet, fewer than none when the clock was set back.</summary>
    /// <param name="written">When the save was written.</param>
    public float Count(DateTime written, DateTime now)
    {
        var since = counted is { } last && last.Written == written ? last.CountedTo : written;
        counted = (written, now);
        return (float)(now - since).TotalSeconds;
    }
}
