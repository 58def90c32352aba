namespace Quorvel.Pinegrove;

/// Counters of the badges in the head-up display, by badge id.
[Game, Unique]
public sealed class InGameNotificationComponent : IComponent
{
    public Dictionary<string, int> notifications;
}
