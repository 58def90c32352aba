namespace Hollowmarch.Ecs;

/// <summary>
/// Runs over the entities that changed since its last run, each once, and not at all when none passes the filter. What it
/// changes itself is gathered for the next run.
/// </summary>
public abstract class ReactiveSystem<TEntity> : IReactiveSystem
    where TEntity : Entity
{
    private readonly ICollector<TEntity> collector;
    private readonly List<TEntity> entities = [];
    private readonly Predicate<TEntity> isRejected;

    protected ReactiveSystem(IContext<TEntity> context)
    {
        collector = GetTrigger(context);
        isRejected = entity => !Filter(entity);
    }

    public void Execute()
    {
        if (collector.Count == 0)
            return;

        try
        {
            collector.MoveTo(entities);
            entities.RemoveAll(isRejected);
            if (entities.Count > 0)
                Execute(entities);
        }
        finally
        {
            entities.Clear();
        }
    }

    public void Activate() => collector.Activate();

    public void Deactivate() => collector.Deactivate();

    public void Clear() => collector.Clear();

    /// <summary>Called by the constructor, before that of the derived class has run.</summary>
    protected abstract ICollector<TEntity> GetTrigger(IContext<TEntity> context);

    /// <summary>Whether the entity is still of interest. Its components may have changed since it was gathered.</summary>
    protected abstract bool Filter(TEntity entity);

    /// <summary>Handles the entities in the order of their first change. The list is used again for the next run.</summary>
    protected abstract void Execute(List<TEntity> entities);
}
