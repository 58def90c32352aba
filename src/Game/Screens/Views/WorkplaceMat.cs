namespace Quorvel.Pinegrove;

/// <summary>Whatever makes things for energy stands on a mat of its own, so that it is found on a full board. It stays out of the hand.</summary>
public sealed class WorkplaceMat : Behaviour, ICampObjectView, IDraggingListener, IDraggingRemovedListener
{
    public SpriteRenderer mat = null!;

    public void Show(GameEntity entity)
    {
        entity.AddListeners(this);
        mat.SceneObject.SetActive(entity is { hasDragging: false, isDeadObject: false });
    }

    public void Destroy(GameEntity entity)
    {
        entity.RemoveListeners(this);
        mat.SceneObject.SetActive(false);
    }

    public void OnDragging(GameEntity entity, Vector2 screenPosition) => mat.SceneObject.SetActive(false);

    public void OnDraggingRemoved(GameEntity entity) => mat.SceneObject.SetActive(true);
}
