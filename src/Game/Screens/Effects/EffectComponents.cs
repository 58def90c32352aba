namespace Quorvel.Pinegrove;

/// <summary>A visual effect in play.</summary>
[Game]
public sealed class VFXComponent : IComponent
{
    public int id;
    public GameEntity? followEntity;
    public float duration;
    public float currentDuration;
    public bool isForceStopped;
    public Action? onComplete;
    public Transform view;
}
