namespace Quorvel.Pinegrove;

/// <summary>Two equal objects pulse when the player seems to look for something to do.</summary>
public sealed class MergeHintController : Pulse, IEntityListener, IMergeHintListener, IMergeHintRemovedListener
{
    public void RegisterListeners(GameEntity entity)
    {
        StopPulse();
        entity.AddMergeHintListener(this);
        entity.AddMergeHintRemovedListener(this);
    }

    public void UnregisterListeners(GameEntity entity)
    {
        entity.RemoveMergeHintListener(this);
        entity.RemoveMergeHintRemovedListener(this);
    }

    public void OnMergeHint(GameEntity entity) => StartPulse();

    public void OnMergeHintRemoved(GameEntity entity) => StopPulse();
}
