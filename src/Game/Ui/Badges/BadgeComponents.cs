namespace Quorvel.Pinegrove;

/// <summary>Counters of the badges in the head-up display, by badge id.</summary>
[Game, Unique]
public sealed class InGameNotificationComponent : IComponent
{
    public Dictionary<string, int> notifications;
}
