namespace Hollowmarch.Ecs;

/// <summary>
/// Runs over the entities that changed since its last run, each once, and not at all when none passes the filter. What it
/// changes itself is gathered for the next run.
/// </summary>
public abstract class ReactiveSystem<TEntity> : IReactiveSystem
    where TEntity : Entity
{
    private readonly Trigger<TEntity>[] triggers;
    private readonly ICollector<TEntity> collector;
    private readonly List<TEntity> entities = [];
    private readonly Predicate<TEntity> isRejected;

    /// <param name="context">Whose entities are watched.</param>
    /// <param name="triggers">The changes that wake the system.</param>
    protected ReactiveSystem(IContext<TEntity> context, params Trigger<TEntity>[] triggers)
    {
        this.triggers = triggers;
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

    /// <summary>Runs when anything has been gathered, and says whether that was so.</summary>
    public bool TryExecute()
    {
        var hasWork = collector.Count > 0;
        Execute();
        return hasWork;
    }

    public void Activate() => collector.Activate();

    public void Deactivate() => collector.Deactivate();

    public void Clear() => collector.Clear();

    /// <summary>
    /// For families of systems whose members name their trigger; all others hand it to the constructor. Called by the
    /// constructor, before that of the derived class has run.
    /// </summary>
    protected virtual ICollector<TEntity> GetTrigger(IContext<TEntity> context) => context.CreateCollector(triggers);

    /// <summary>
    /// Whether the entity is still of interest: its components may have changed since it was gathered. Unless overridden,
    /// it must live and one of the triggers must still be true of it.
    /// </summary>
    protected virtual bool Filter(TEntity entity) =>
        entity.IsEnabled && (triggers.Length == 0 || Array.Exists(triggers, trigger => trigger.HoldsFor(entity)));

    /// <summary>Handles the entities in the order of their first change. The list is used again for the next run.</summary>
    protected abstract void Execute(List<TEntity> entities);
}
