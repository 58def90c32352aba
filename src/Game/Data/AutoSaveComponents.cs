using Quorvel.Pinegrove;

/// Seconds until the next automatic save.
[Player, Unique]
public sealed class AutoSaveComponent : IComponent
{
    public float countdown;
}
