namespace Quorvel.Pinegrove;

/// <summary>Ends the actions that have been carried out.</summary>
public sealed class ActionDestroySystem(Contexts contexts) : ReactiveSystem<ActionEntity>(contexts.action)
{
    protected override ICollector<ActionEntity> GetTrigger(IContext<ActionEntity> context) => context.CreateCollector(ActionMatcher.DestroyAction);

    protected override bool Filter(ActionEntity entity) => entity.IsEnabled;

    protected override void Execute(List<ActionEntity> entities)
    {
        foreach (var entity in entities)
            entity.Destroy();
    }
}
