namespace Quorvel.Pinegrove;

/// <summary>Lets an object doze while it has no charges.</summary>
public sealed class CooldownSpawnerAnimationController : Behaviour, ICampObjectView, ITapCooldownListener, ITapCooldownRemovedListener
{
    private readonly Subscriptions subscriptions = new();
    private Routine? waiting;
    private bool isInCooldown;

    public AnimationPlayer anim = null!;
    public List<string> idleAnimationClips = [];
    public List<string> sleepingAnimationClips = [];

    public void Show(GameEntity entity)
    {
        subscriptions.ListenAll(entity, this);
        // The opposite of what is to be shown, so that the update starts an animation in any case.
        isInCooldown = HasCharge(entity);
        Refresh(entity);
    }

    public void Destroy(GameEntity entity) => subscriptions.Clear();

    public void OnTapCooldown(GameEntity entity, float timer) => Refresh(entity);

    public void OnTapCooldownRemoved(GameEntity entity) => Refresh(entity);

    private static bool HasCharge(GameEntity entity) => TapCooldownSystem.HasCharge(entity, ConfigManager.GetConfigEntity(entity)!);

    private void Refresh(GameEntity entity)
    {
        if (HasCharge(entity) != isInCooldown)
            return;
        isInCooldown = !isInCooldown;
        waiting?.Stop();
        waiting = StartRoutine(PlayOneAfterAnother(isInCooldown ? sleepingAnimationClips : idleAnimationClips));
    }

    private IEnumerator<Wait?> PlayOneAfterAnother(List<string> clips)
    {
        while (RandomUtils.RandomElement(clips) is { } clip)
        {
            anim.Stop();
            anim.Play(clip);
            yield return Wait.Seconds(anim.LengthOf(clip));
        }
    }
}
