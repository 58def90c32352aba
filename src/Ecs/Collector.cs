/*
 * Remembers the entities handed to Gather, each once and in order of arrival, while it is attached
 * to its source groups, until MoveTo or Clear empties the set.
 */
namespace Hollowmarch.Ecs;

internal sealed class Collector<TEntity> : ICollector<TEntity>
    where TEntity : Entity
{
    private readonly (Group<TEntity> Group, GroupChange Change)[] sources;
    private readonly EntitySet<TEntity> entities = new();
    private bool isActive;

    public Collector((Group<TEntity> Group, GroupChange Change)[] sources)
    {
        this.sources = sources;
        Activate();
    }

    public int Count => entities.Count;

    public TEntity[] GetEntities() => entities.ToArray();

    /// <summary>
    /// Appends to the list without emptying it first.
    /// </summary>
    public void MoveTo(List<TEntity> list)
    {
        entities.CopyTo(list);
        entities.Clear();
    }

    public void Clear() => entities.Clear();

    public void Activate()
    {
        // A second call must not attach to the groups again.
        if (isActive)
            return;

        isActive = true;
        foreach (var (group, change) in sources)
            group.Attach(this, change);
    }

    /// <summary>
    /// Entities gathered so far stay until they are cleared.
    /// </summary>
    public void Deactivate()
    {
        isActive = false;
        foreach (var (group, _) in sources)
            group.Detach(this);
    }

    public void Gather(TEntity entity) => entities.Add(entity);
}
