namespace Hollowmarch.Ecs;

/// <summary>
/// Tells subscribers of the changes of one component, once for each changed entity. The subscribers are copied before the
/// first is called, so they may come and go during the calls.
/// </summary>
public abstract class EventSystem<TEntity, TListener>(
    IContext<TEntity> context, Matcher<TEntity> component, Matcher<TEntity> listeners, EventTarget target, EventType type)
    : ReactiveSystem<TEntity>(context)
    where TEntity : Entity
{
    private readonly int listenerIndex = listeners.SingleIndex;
    private readonly IGroup<TEntity>? _listeners = target == EventTarget.Any ? context.GetGroup(listeners) : null;
    private readonly List<TListener> _listenerBuffer = [];

    protected sealed override ICollector<TEntity> GetTrigger(IContext<TEntity> context) =>
        context.CreateCollector(type == EventType.Added ? component.Added() : component.Removed());

    protected sealed override bool Filter(TEntity entity) =>
        component.Matches(entity) == (type == EventType.Added)
        && (target == EventTarget.Any || entity.HasComponent(listenerIndex));

    protected sealed override void Execute(List<TEntity> entities)
    {
        foreach (var entity in entities)
        {
            // A listener called just now may have changed this entity.
            if (!Filter(entity))
                continue;

            if (_listeners == null)
            {
                CopyListeners(entity);
            }
            else
            {
                foreach (var holder in _listeners.GetEntities())
                    CopyListeners(holder);
            }

            try
            {
                Notify(entity, _listenerBuffer);
            }
            finally
            {
                _listenerBuffer.Clear();
            }
        }
    }

    /// <summary>Reads the component once and calls the listeners in their order.</summary>
    protected abstract void Notify(TEntity entity, List<TListener> listeners);

    private void CopyListeners(TEntity holder) =>
        _listenerBuffer.AddRange(((ListenerComponent<TListener>)holder.GetComponent(listenerIndex)).value);
}
