namespace Quorvel.Pinegrove;

/// Names of the game features that the tutorial has opened.
[Player]
public sealed class UnlockedFeaturesComponent : IComponent
{
    public List<string> features;
}
