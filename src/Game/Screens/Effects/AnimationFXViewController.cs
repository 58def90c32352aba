namespace Quorvel.Pinegrove;

/// The view of a short-lived entity, which goes after a fixed time.
public sealed class AnimationFXViewController : BaseViewController
{
    /// In seconds.
    public float destroyTime;

    public override void Show(GameEntity entity)
    {
        base.Show(entity);
        entity.AddDestroyTimer(destroyTime);
    }
}
