using Quorvel.Pinegrove;

/// <summary>Seconds until the next automatic save.</summary>
[Player, Unique]
public sealed class AutoSaveComponent : IComponent
{
    public float countdown;
}
