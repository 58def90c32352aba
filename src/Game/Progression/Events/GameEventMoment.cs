namespace Quorvel.Pinegrove;

/// <summary>The states of whatever shows a live event, by how far it is. Decorations may have a look for each as well.</summary>
public static class GameEventMoment
{
    /// <summary>Nobody knows how far it is before the server has told the time.</summary>
    public const string NoConnection = "no_connection";
    public const string Teaser = "teaser";

    /// <summary>The teaser's look in the popup of a player who is reminded anyway: where it would offer that, there is room.</summary>
    public const string Awaited = "awaited";
    public const string Started = "started";

    /// <summary>All is told, but the event goes on.</summary>
    public const string StoryEnd = "story_end";
    public const string Ended = "ended";

    /// <summary>The decorations' look when the event has ended and the player has no gifts from it.</summary>
    public const string Missed = "missed";
}
