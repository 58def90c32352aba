using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Carries out one kind of action. A fault in one action touches no other.</summary>
public abstract class ActionSystem(Contexts contexts) : ReactiveSystem<ActionEntity>(contexts.action)
{
    protected readonly EntityService entityService = GameServices.Entity;
    protected readonly ActionContext actionContext = contexts.action;

    protected abstract Matcher<ActionEntity> ActionFilter { get; }

    protected sealed override ICollector<ActionEntity> GetTrigger(IContext<ActionEntity> context) => context.CreateCollector(ActionFilter);

    /// <summary>Leaving a stage ends the actions that still wait.</summary>
    protected sealed override bool Filter(ActionEntity entity) => entity.IsEnabled;

    protected sealed override void Execute(List<ActionEntity> entities)
    {
        foreach (var entity in entities)
        {
            try
            {
                ForgetDeadActivator(entity);
                if (OnExecute(entity) && entity.isDestroyActivator)
                    DestroyActivator(entity);
            }
            catch (Exception error)
            {
                var id = entity.hasId ? entity.id.value : "";
                var source = entity.hasActionInfo ? entity.actionInfo.info.source : "";
                ErrorReporting.RecordException("Action Execution Failed", $"[{GetType().FullName}] | Id: {id} | Source: {source} | {error}");
            }
            entity.isDestroyAction = true;
        }
    }

    /// <summary>False when the action had no effect; then the object that started it stays.</summary>
    protected abstract bool OnExecute(ActionEntity entity);

    /// <summary>Lets the object that started the action go, later in this frame.</summary>
    protected void DestroyActivator(ActionEntity entity)
    {
        var action = actionContext.CreateEntity();
        action.AddActionInfo(entity.actionInfo.info);
        if (entity.hasId)
            action.AddId(entity.id.value);
        action.isDestroySelf = true;
    }

    /// <summary>An action that had to wait for the next frame may have outlived its object.</summary>
    private static void ForgetDeadActivator(ActionEntity entity)
    {
        if (entity.hasActionInfo && entity.actionInfo.info.activator is { IsEnabled: false })
            entity.actionInfo.info.activator = null;
    }
}
