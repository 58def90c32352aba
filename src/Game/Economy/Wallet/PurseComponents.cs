using Quorvel.Pinegrove;
using static Hollowmarch.Ecs.EventTarget;
using static Hollowmarch.Ecs.EventType;

/// <summary>Amount and upper limit of each currency the player holds.</summary>
[Player, Unique, Event(Any, Added)]
public sealed class CurrencyComponent : IComponent
{
    public Dictionary<string, double> dict;
    public Dictionary<string, double> limits;
}
