namespace Quorvel.Pinegrove;

/// <summary>Two equal objects pulse when the player seems to look for something to do.</summary>
public sealed class MergeHintController : Pulse, IEntityListener, IMergeHintListener, IMergeHintRemovedListener
{
    public void RegisterListeners(GameEntity entity)
    {
        IsPulsing = false;
        entity.AddListeners(this);
    }

    public void OnMergeHint(GameEntity entity) => IsPulsing = true;

    public void OnMergeHintRemoved(GameEntity entity) => IsPulsing = false;
}
