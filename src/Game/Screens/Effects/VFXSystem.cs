namespace Quorvel.Pinegrove;

/// <summary>Moves effects along with what they follow, and ends them when their time is up.</summary>
public sealed class VFXSystem(Contexts contexts) : IExecuteSystem
{
    private readonly IGroup<GameEntity> vfxEntities = contexts.game.GetGroup(GameMatcher.VFX);

    public void Execute()
    {
        foreach (var entity in vfxEntities.GetEntities())
        {
            if (entity.vFX.isForceStopped)
                entity.Destroy();
            else if (!Advance(entity.vFX))
                End(entity);
        }
    }

    /// <summary>False when the effect is over.</summary>
    private static bool Advance(VFXComponent vfx)
    {
        if (vfx.followEntity is { } target)
        {
            if (target is not { IsEnabled: true, hasPosition: true, isDestroyed: false, hasView: true })
                return false;
            vfx.view.Position = target.position.value;
        }
        if (vfx.duration == VFXService.Endless)
            return true;
        vfx.currentDuration += Time.DeltaTime;
        return vfx.currentDuration < vfx.duration;
    }

    private static void End(GameEntity entity)
    {
        GameServices.VFX.Stop(entity.vFX.id);
        entity.vFX.onComplete?.Invoke();
        entity.Destroy();
    }
}
