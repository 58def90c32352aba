namespace Quorvel.Pinegrove;

/// <summary>Plays a visual effect where the object that started the action stands.</summary>
public sealed class PlayVFXActionSystem(Contexts contexts) : ActionSystem(contexts)
{
    private readonly VFXService vfxService = GameServices.VFX;

    protected override Matcher<ActionEntity> ActionFilter => ActionMatcher.PlayVFX;

    protected override bool OnExecute(ActionEntity entity)
    {
        var effect = entity.playVFX;
        if (!string.IsNullOrEmpty(effect.path) && entity is { hasActionInfo: true, actionInfo.info.activator: { hasPosition: true } activator })
            vfxService.Play(effect.path, activator.position.value, follow: effect.followActivator ? activator : null);
        return true;
    }
}
