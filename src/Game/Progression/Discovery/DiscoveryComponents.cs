namespace Quorvel.Pinegrove;

/// <summary>Actions that the first sight of the object runs.</summary>
[Config]
public sealed class DiscoverableComponent : IComponent
{
    [RefersTo(typeof(ActionConfig))]
    public string[]? actions;
}

/// <summary>Everything the player has seen so far.</summary>
[Player]
public sealed class DiscoveryBookComponent : IComponent
{
    public List<string> discoveredObjects;
    public List<string> discoveredChains;
}
