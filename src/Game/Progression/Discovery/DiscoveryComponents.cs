namespace Quorvel.Pinegrove;

/// Actions that the first sight of the object runs.
[Config]
public sealed class DiscoverableComponent : IComponent
{
    public string[]? actions;
}

/// Everything the player has seen so far.
[Player]
public sealed class DiscoveryBookComponent : IComponent
{
    public List<string> discoveredObjects;
    public List<string> discoveredChains;
}
