namespace Quorvel.Pinegrove;

/// <summary>Ends the actions that have been carried out.</summary>
public sealed class ActionDestroySystem(Contexts contexts) : ReactiveSystem<ActionEntity>(contexts.action, ActionMatcher.DestroyAction)
{
    protected override void Execute(List<ActionEntity> entities)
    {
        foreach (var entity in entities)
            entity.Destroy();
    }
}
