namespace Quorvel.Pinegrove;

/// <summary>Seen while the object could be fed with the one in the hand.</summary>
public sealed class FeedHighlightViewController : Behaviour, IEntityListener, IPossibleFeedListener, IPossibleFeedRemovedListener
{
    public void RegisterListeners(GameEntity entity)
    {
        entity.AddPossibleFeedListener(this);
        entity.AddPossibleFeedRemovedListener(this);
        SceneObject.SetActive(false);
    }

    public void UnregisterListeners(GameEntity entity)
    {
        entity.RemovePossibleFeedListener(this);
        entity.RemovePossibleFeedRemovedListener(this);
    }

    public void OnPossibleFeed(GameEntity entity, GameEntity feedEntity) => SceneObject.SetActive(true);

    public void OnPossibleFeedRemoved(GameEntity entity) => SceneObject.SetActive(false);
}
