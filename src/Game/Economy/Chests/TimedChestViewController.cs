namespace Quorvel.Pinegrove;

/// <summary>Tells by a chest whether it can be opened.</summary>
public sealed class TimedChestViewController : Behaviour, ICampObjectView, IChestTimerListener, IChestTimerRemovedListener
{
    public SceneObject checkmark = null!;
    public SceneObject particle = null!;

    public void Show(GameEntity entity)
    {
        entity.AddListeners(this);
        UpdateState(entity);
    }

    public void Destroy(GameEntity entity)
    {
        entity.RemoveListeners(this);
        checkmark.SetActive(false);
    }

    public void OnChestTimer(GameEntity entity, float timer, float duration) => UpdateState(entity);

    public void OnChestTimerRemoved(GameEntity entity) => UpdateState(entity);

    private void UpdateState(GameEntity entity)
    {
        checkmark.SetActive(entity.isUnlockedChest);
        // What only looks like a chest has no lock.
        particle.SetActive(!entity.hasChestTimer && ConfigManager.GetConfigEntity(entity)!.hasTimedChestConfig);
    }
}
