namespace Quorvel.Pinegrove;

/// <summary>The life of live events, from their announcement to the last gift. The order is behaviour.</summary>
public sealed class InGameEventSystems : Feature
{
    public InGameEventSystems(Contexts contexts, UIManager screens) : base("InGameEventSystems")
    {
        Add(new EnterGameEventSystem(contexts));
        Add(new ExitGameEventSystem(contexts));
        Add(new CreateUpcomingGameEventsSystem(contexts));
        Add(new UpcomingEventStatusSystem(contexts));
        Add(new CreateGameEventSystem(contexts));
        Add(new GameEventStatusSystem(contexts));
        Add(new GameEventTimerSystem(contexts));
        Add(new GameEventTeaserTimerSystem(contexts));
        Add(new ClaimEventRewardsSystem(contexts));
        Add(new GameEventEndedSystem(contexts, screens));
    }
}
