namespace Quorvel.Pinegrove;

/// <summary>The root of a view: shows one entity at a time and follows its place, turn and size.</summary>
public class BaseViewController : Behaviour, IViewController, IEntityListener, IPositionListener, IRotationListener, IScaleListener
{
    /// <summary>The entity shown; none while the view waits in the pool.</summary>
    protected GameEntity? gameEntity;

    public virtual Vector3 position => Transform.Position;

    public virtual SceneObject sceneObject => SceneObject;

    public virtual void RegisterListeners(GameEntity entity)
    {
        entity.AddListeners(this);
        // At once, whatever becomes of this frame's events; and nothing stays of the entity shown before.
        OnPosition(entity, entity.hasPosition ? entity.position.value : Vector3.Zero);
        OnRotation(entity, entity.hasRotation ? entity.rotation.angle : 0);
        OnScale(entity, entity.hasScale ? entity.scale.value : Vector3.One);
    }

    public virtual void UnregisterListeners(GameEntity entity)
    {
        entity.RemoveListeners(this);
    }

    public virtual void Show(GameEntity entity)
    {
        gameEntity = entity;
        SceneObject.SetActive(true);
    }

    public virtual void ResetView()
    {
        SceneObjectPool.Instance.PoolObject(SceneObject);
        gameEntity = null;
    }

    public virtual void OnPosition(GameEntity entity, Vector3 value) => Transform.LocalPosition = value;

    public virtual void OnRotation(GameEntity entity, float angle) => Transform.Rotation = angle;

    public virtual void OnScale(GameEntity entity, Vector3 value) => Transform.LocalScale = value;
}
