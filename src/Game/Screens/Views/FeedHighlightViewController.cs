namespace Quorvel.Pinegrove;

/// <summary>Seen while the object could be fed with the one in the hand.</summary>
public sealed class FeedHighlightViewController : Behaviour, IEntityListener, IPossibleFeedListener, IPossibleFeedRemovedListener
{
    public void RegisterListeners(GameEntity entity)
    {
        entity.AddListeners(this);
        SceneObject.SetActive(false);
    }

    public void OnPossibleFeed(GameEntity entity, GameEntity feedEntity) => SceneObject.SetActive(true);

    public void OnPossibleFeedRemoved(GameEntity entity) => SceneObject.SetActive(false);
}
