namespace Quorvel.Pinegrove;

/// <summary>Two equal objects pulse when the player seems to look for something to do.</summary>
public sealed class MergeHintController : Pulse, IEntityListener, IMergeHintListener, IMergeHintRemovedListener
{
    public void RegisterListeners(GameEntity entity)
    {
        StopPulse();
        entity.AddListeners(this);
    }

    public void OnMergeHint(GameEntity entity) => StartPulse();

    public void OnMergeHintRemoved(GameEntity entity) => StopPulse();
}
