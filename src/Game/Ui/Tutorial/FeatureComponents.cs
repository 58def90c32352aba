namespace Quorvel.Pinegrove;

/// <summary>Names of the game features that the tutorial has opened.</summary>
[Player]
public sealed class UnlockedFeaturesComponent : IComponent
{
    public List<string> features;
}
