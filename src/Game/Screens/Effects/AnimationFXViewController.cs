namespace Quorvel.Pinegrove;

/// <summary>The view of a short-lived entity, which goes after a fixed time. Nothing shows it yet.</summary>
public sealed class AnimationFXViewController : BaseViewController
{
    /// <summary>In seconds.</summary>
    public float destroyTime;

    public override void Show(GameEntity entity)
    {
        base.Show(entity);
        entity.AddDestroyTimer(destroyTime);
    }
}
