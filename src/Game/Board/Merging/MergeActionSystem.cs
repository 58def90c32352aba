namespace Quorvel.Pinegrove;

/// <summary>Runs the actions that merging this kind of object brings, such as experience.</summary>
public sealed class MergeActionSystem(Contexts contexts) : ReactiveSystem<GameEntity>(contexts.game, GameMatcher.CompleteMerge)
{
    private readonly ActionContext actionContext = contexts.action;

    protected override void Execute(List<GameEntity> entities)
    {
        foreach (var entity in entities)
        {
            foreach (var id in ConfigManager.GetConfigEntity(entity)?.mergeConfig.actions ?? [])
                actionContext.ExecuteAction(id, entity, new() { activatePosition = entity.position.value, source = ActionSource.Merge });
        }
    }
}
